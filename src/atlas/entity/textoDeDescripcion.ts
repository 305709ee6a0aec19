import type { RowId } from '../../backend/events';

/** The key under which the description of an entity is typed. */
export const textoDeDescripcion = (workspaceId: string, id: RowId) => `atlas_${workspaceId}_${id}`;
