import { createHash } from 'node:crypto';
import { existsSync, readdirSync, readFileSync, statSync, writeFileSync } from 'node:fs';
import { join, resolve } from 'node:path';
import { fileURLToPath } from 'node:url';

const root = new URL('../', import.meta.url);
const sources = [
  'index.html',
  'vite.config.ts',
  'scripts/englishTexts.ts',
  'package-lock.json',
  'src/',
  'public/',
];

/** Builds the application unless its folder already holds exactly these sources. */
export async function ensureBuilt() {
  const folder = resolve(process.env.BUILD_DIR || fileURLToPath(new URL('dist', root)));
  const stamp = join(folder, '.built');
  const wanted = fingerprint();
  if (existsSync(stamp) && readFileSync(stamp, 'utf8') === wanted) return;
  console.log('Building the application…');
  const { build } = await import('vite');
  await build({
    root: fileURLToPath(root),
    logLevel: 'warn',
    build: { outDir: folder, emptyOutDir: true },
  });
  writeFileSync(stamp, wanted);
}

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
