import { createHash } from 'node:crypto';
import {
  existsSync,
  mkdirSync,
  readdirSync,
  readFileSync,
  renameSync,
  rmSync,
  statSync,
  writeFileSync,
} from 'node:fs';
import { dirname, join, resolve } from 'node:path';
import { setTimeout } from 'node:timers/promises';
import { fileURLToPath } from 'node:url';

const root = new URL('../', import.meta.url);
const sources = [
  'index.html',
  'vite.config.ts',
  'scripts/englishTexts.ts',
  'scripts/firstScreen.ts',
  'package-lock.json',
  'src/',
  'public/',
];

/** Builds the application unless its folder already holds exactly these sources. */
export async function ensureBuilt() {
  const folder = resolve(process.env.BUILD_DIR || fileURLToPath(new URL('dist', root)));
  const stamp = join(folder, '.built');
  const wanted = fingerprint();
  const isBuilt = () => existsSync(stamp) && readFileSync(stamp, 'utf8') === wanted;
  if (isBuilt()) return;
  await alone(join(folder, BUILDING), async () => {
    if (isBuilt()) return;
    console.log('Building the application…');
    const { build } = await import('vite');
    const draft = join(folder, '.new');
    await build({
      root: fileURLToPath(root),
      logLevel: 'warn',
      build: { outDir: draft, emptyOutDir: true },
    });
    putInPlace(draft, folder);
    writeFileSync(stamp, wanted);
  });
}

const BUILDING = '.building';
const LONGEST_BUILD_MS = 10 * 60 * 1000;

/** Of several servers that start from one folder one builds, and the others wait for it. */
async function alone(lock, run) {
  mkdirSync(dirname(lock), { recursive: true });
  while (!take(lock)) {
    if (isLeft(lock)) rmSync(lock, { force: true });
    else await setTimeout(200);
  }
  try {
    await run();
  } finally {
    rmSync(lock, { force: true });
  }
}

function take(lock) {
  try {
    writeFileSync(lock, String(process.pid), { flag: 'wx' });
    return true;
  } catch (error) {
    if (error.code === 'EEXIST') return false;
    throw error;
  }
}

/** By a server that was killed in the middle of it. */
function isLeft(lock) {
  try {
    const builder = Number(readFileSync(lock, 'utf8'));
    if (Date.now() - statSync(lock).mtimeMs > LONGEST_BUILD_MS) return true;
    // It may not have written yet who it is.
    if (builder) process.kill(builder, 0);
    return false;
  } catch (error) {
    return error.code === 'ESRCH';
  }
}

/** A server that still runs goes on serving from this folder: its page changes once all that it names is there. */
function putInPlace(draft, folder) {
  const page = 'index.html';
  const fresh = filesIn(draft).filter((name) => name !== page);
  for (const name of [...fresh, page]) {
    mkdirSync(dirname(join(folder, name)), { recursive: true });
    renameSync(join(draft, name), join(folder, name));
  }
  rmSync(draft, { recursive: true });
  const isFresh = new Set([...fresh, page, BUILDING]);
  for (const name of filesIn(folder)) if (!isFresh.has(name)) rmSync(join(folder, name));
}

const filesIn = (folder) =>
  readdirSync(folder, { recursive: true }).filter((name) => statSync(join(folder, name)).isFile());

function fingerprint() {
  const hash = createHash('sha256');
  for (const source of sources) {
    const files = source.endsWith('/')
      ? readdirSync(new URL(source, root), { recursive: true }).map((name) => source + name)
      : [source];
    for (const file of files.sort()) {
      if (/\.test\.tsx?$/.test(file)) continue;
      const found = statSync(new URL(file, root));
      if (found.isFile()) hash.update(`${file} ${found.mtimeMs} ${found.size}\n`);
    }
  }
  return hash.digest('hex');
}
