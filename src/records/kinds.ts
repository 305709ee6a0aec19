/** The tables whose changes are told to everybody who has the workspace open. */
export const ANNOUNCED_TABLES = [
  'knowledge_entities',
  'tasks',
  'documents',
  'meetings',
  'daily_notes',
  'web_clips',
  'artifacts',
  'entity_relations',
  'calendar_events',
  'canvases',
  'document_files',
  'tool_sites',
] as const;

export type AnnouncedTable = (typeof ANNOUNCED_TABLES)[number];

/** So many rows of a list are read by their ids at once. */
export const ROWS_AT_ONCE = 100;
