/** What can go to the trash, by the names that requests use. */
export type TrashType = 'document' | 'canvas' | 'meeting' | 'clip' | 'entity';

export type TrashItem = {
  id: number;
  name: string;
  deleted_at: string;
  /** How many documents went along with a folder. */
  contains?: number;
};

export type TrashList = Record<
  'documents' | 'canvases' | 'meetings' | 'clips' | 'entities',
  TrashItem[]
>;
