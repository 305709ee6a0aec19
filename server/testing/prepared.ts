import { createHash } from 'node:crypto';
import { mkdir, readFile, rename, writeFile } from 'node:fs/promises';
import { fileURLToPath } from 'node:url';
import { dumpEmbedded } from '../database/embedded';
import { migrate, readMigrations } from '../database/migrate';

const cache = fileURLToPath(new URL('../../node_modules/.cache/quorvanelle/', import.meta.url));

/** An empty database with today's schema: made once for each state of the schema, then read from a file. */
export async function preparedDatabase(): Promise<Blob> {
  const schema = createHash('sha256')
    .update(JSON.stringify(await readMigrations()))
    .digest('hex');
  const file = `${cache}empty-${schema.slice(0, 16)}.tar`;
  const stored = await readFile(file).catch(() => null);
  if (stored) return new Blob([stored]);
  const dump = await dumpEmbedded(migrate);
  await mkdir(cache, { recursive: true });
  const draft = `${file}.${process.pid}`;
  await writeFile(draft, Buffer.from(await dump.arrayBuffer()));
  await rename(draft, file);
  return dump;
}
