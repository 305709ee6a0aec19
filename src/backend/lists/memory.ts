import { readJson, writeJson } from '../../platform/storage';
import type { ListMemory } from './rows';

/** Rows that this device keeps, so that a list is there at once and without a connection. */
export const rememberedRows = <Row>(keyOf: (workspaceId: string) => string): ListMemory<Row> => ({
  load(id) {
    const rows = readJson(keyOf(id));
    return Array.isArray(rows) ? { rows, at: 0 } : null;
  },
  save: (id, rows) => writeJson(keyOf(id), rows),
});
