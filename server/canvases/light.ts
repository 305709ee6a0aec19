import { sql } from '../database/sql';

/** A canvas in a list: without its scene. Read it with `withFolder('canvases')`. */
export const lightCanvas = sql`
  canvases.id, canvases.workspace_id, canvases.name, folder.id as parent_document_id,
  canvases."order", canvases.created_at, canvases.updated_at`;
