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
import { Worker } from 'node:worker_threads';
import { clearAtEnd } from './ending.mjs';

const root = new URL('../', import.meta.url);
const sources = [
  'index.html',
  'vite.config.ts',
  'scripts/boardTexts.ts',
  'scripts/englishTexts.ts',
  'scripts/firstScreen.ts',
  'scripts/servedFiles.ts',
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
    const draft = join(folder, '.new');
    await buildInto(draft);
    putInPlace(draft, folder);
    writeFileSync(stamp, wanted);
  });
}

/** As people get it, also where tests ask for it: packages have other parts for development and for tests. */
export async function buildInto(outDir) {
  const { build } = await import('vite');
  const usual = process.env.NODE_ENV;
  process.env.NODE_ENV = 'production';
  try {
    await build({
      root: fileURLToPath(root),
      logLevel: 'warn',
      build: { outDir, emptyOutDir: true },
    });
  } finally {
    if (usual === undefined) delete process.env.NODE_ENV;
    else process.env.NODE_ENV = usual;
  }
}

const BUILDING = '.building';
/** A builder touches the file every second, but for some that a busy machine lets it miss. */
const LEFT_AFTER = 30_000;

/** Of several servers that start from one folder one builds, and the others wait for it. */
export async function alone(lock, run) {
  mkdirSync(dirname(lock), { recursive: true });
  let isWaiting = false;
  while (!take(lock)) {
    if (!isWaiting) console.log('Waiting for another server that builds the application…');
    isWaiting = true;
    if (isLeft(lock)) rmSync(lock, { force: true });
    else await setTimeout(200);
  }
  // Others wait for it.
  const leave = clearAtEnd(() => rmSync(lock, { force: true }));
  const touching = new Worker(new URL('touch.mjs', import.meta.url), { workerData: lock });
  try {
    await run();
  } finally {
    await touching.terminate();
    leave();
  }
}

function take(lock) {
  try {
    writeFileSync(lock, '', { flag: 'wx' });
    return true;
  } catch (error) {
    if (error.code === 'EEXIST') return false;
    throw error;
  }
}

/** By a server that was killed in the middle of it. Between containers no process's number tells that. */
function isLeft(lock) {
  const { mtimeMs } = statSync(lock, { throwIfNoEntry: false }) ?? {};
  return Date.now() - mtimeMs > LEFT_AFTER;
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
      const address = new URL(file, root);
      const found = statSync(address);
      // By what stands in them: a copy, such as an image of a container, has other times.
      if (found.isFile()) hash.update(`${file} ${found.size}\n`).update(readFileSync(address));
    }
  }
  return hash.digest('hex');
}
