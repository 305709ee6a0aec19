/** A page or database of Notion that its person shared. */
export type NotionPage = {
  notion_id: string;
  /** The page that it lies in. */
  parent_notion_id?: string;
  title: string;
  is_database: boolean;
};
