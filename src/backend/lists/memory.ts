import { afterWhatComesFirst } from '../../platform/firstScreen';
import { readJson, writeJson } from '../../platform/storage';
import { sessionGeneration } from '../tokens';
import type { ListMemory } from './rows';

/** Rows that this device keeps, so that a list is there at once and without a connection. */
export const rememberedRows = <Row>(keyOf: (workspaceId: string) => string): ListMemory<Row> => ({
  load(id) {
    const key = keyOf(id);
    const rows = isOwn(unwritten.get(key)) ? unwritten.get(key)?.rows : readJson(key);
    return Array.isArray(rows) ? { rows, at: 0 } : null;
  },
  save(id, rows) {
    if (unwritten.size === 0) void writeSoon();
    unwritten.set(keyOf(id), { rows, session: sessionGeneration() });
  },
});

interface Unwritten {
  rows: unknown;
  session: number;
}

/** Thousands of rows take a moment to be written, which nobody waits for who opens the page or types. */
const unwritten = new Map<string, Unwritten>();
const SOON_MS = 1_000;

/** Nothing may come back to a device after its person has signed out. */
const isOwn = (one: Unwritten | undefined) => one?.session === sessionGeneration();

async function writeSoon() {
  addEventListener('pagehide', write);
  await afterWhatComesFirst();
  setTimeout(write, SOON_MS);
}

function write() {
  removeEventListener('pagehide', write);
  for (const [key, one] of unwritten) if (isOwn(one)) writeJson(key, one.rows);
  unwritten.clear();
}
