/*
 * Lists the pages and databases that a Notion token finds by search, each with its title and the
 * nearest page or database above it. listPages takes the results a hundred at a time, and
 * pageAbove climbs from a block to what holds it. Both share a map of the blocks already asked
 * for, which lives as long as one listing.
 */
import { z } from 'zod';
import type { NotionPage } from '../../src/records/notion';
import { askNotion, type Notion } from './ask';

const parent = z.looseObject({
  type: z.string(),
  page_id: z.string().optional(),
  database_id: z.string().optional(),
  block_id: z.string().optional(),
});

const words = z.array(z.looseObject({ plain_text: z.string().default('') }));

const found = z.object({
  object: z.string(),
  id: z.string(),
  parent,
  in_trash: z.boolean().optional(),
  archived: z.boolean().optional(),
  /** Of a database. */
  title: words.optional(),
  properties: z.record(z.string(), z.looseObject({ type: z.string().optional() })).optional(),
});

const page = z.object({
  results: z.array(z.unknown()),
  has_more: z.boolean(),
  next_cursor: z.string().nullish(),
});

/** All that the person shared, in no order. */
export async function listPages(notion: Notion): Promise<NotionPage[]> {
  const pages: NotionPage[] = [];
  const above = new Map<string, Promise<string | null>>();
  let cursor: string | null | undefined;
  do {
    const body = { page_size: 100, ...(cursor ? { start_cursor: cursor } : {}) };
    const { results, has_more, next_cursor } = await askNotion(notion, page, 'search', body);
    for (const result of results) {
      // Each result is checked by itself, so that one of an unexpected form is left out without
      // losing the rest.
      const { data: item } = found.safeParse(result);
      if (!item || item.in_trash || item.archived) continue;
      const parent_notion_id = await pageAbove(notion, item.parent, above);
      pages.push({
        notion_id: item.id,
        ...(parent_notion_id ? { parent_notion_id } : {}),
        title: titleOf(item),
        is_database: item.object !== 'page',
      });
    }
    cursor = has_more ? next_cursor : null;
  } while (cursor);
  return pages;
}

/** A page may lie in a column or a list of another one, which then are its parents. */
async function pageAbove(
  notion: Notion,
  { page_id, database_id, block_id }: z.infer<typeof parent>,
  above: Map<string, Promise<string | null>>,
): Promise<string | null> {
  // Here the climb ends. For a page in a column it goes from the column to the column list and
  // then to the page around them, whose id comes back. A parent with none of these ids, such as
  // the workspace, gives null.
  if (!block_id) return page_id ?? database_id ?? null;
  const known = above.get(block_id);
  if (known) return known;
  const asked = askNotion(notion, z.object({ parent }), `blocks/${encodeURIComponent(block_id)}`)
    .then((block) => pageAbove(notion, block.parent, above))
    // What isn't shared has nothing above it.
    .catch(() => null);
  // The promise is kept, a failure as null, so several pages in one block cost a single lookup.
  above.set(block_id, asked);
  return asked;
}

function titleOf({ title, properties = {} }: z.infer<typeof found>): string {
  // The title of a page may have any name among its properties, so it is found by its type.
  const named = Object.values(properties).find(({ type }) => type === 'title');
  const pieces = title ?? words.catch([]).parse(named?.title);
  return pieces.map(({ plain_text }) => plain_text).join('');
}
