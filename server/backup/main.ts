// `npm run backup FILE` and `npm run restore FILE`, with the settings of the server.
import { resolve } from 'node:path';
import { readSettings } from '../settings';
import { reasonOf, StartError } from '../startError';
import { backUp } from './backUp';
import { restore } from './restore';

const [work, name] = process.argv.slice(2);
// Keys and everybody's texts are in there.
process.umask(0o077);
// What is unfinished is removed on the way.
for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP'] as const) {
  process.once(signal, () => process.exit(1));
}
try {
  if (!name) throw new StartError(`Say which file: npm run ${work} FILE`);
  // npm runs this in the project's folder, wherever it was called.
  const file = resolve(process.env.INIT_CWD ?? '', name);
  await (work === 'restore' ? restore : backUp)(readSettings(), file);
  console.log(work === 'restore' ? `Restored from ${file}.` : `Backed up to ${file}.`);
  process.exit(0);
} catch (error) {
  console.error(reasonOf(error));
  process.exit(1);
}
