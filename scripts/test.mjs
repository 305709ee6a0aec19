// `npm test`: everything that has to hold, on a fresh clone too. `npm test tasks`: what has "tasks" in its path.
import { spawnSync } from 'node:child_process';
import { mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { ensureChromium } from './chromium.mjs';
import { ensureInstalled } from './install.mjs';
import { startPostgres } from './postgres.mjs';

const root = fileURLToPath(new URL('../', import.meta.url));
const reports = mkdtempSync(join(tmpdir(), 'quorvanelle-reports-'));
const total = { passed: 0, failed: 0 };
const only = process.argv.slice(2);

ensureInstalled();
const chromium = ensureChromium();

step('Format and lint', 'biome', ['ci', '--error-on-warnings']);
step('Types', 'tsc', []);
tests('Rules and parts of the screen', ['--project', 'application']);
tests('Server, embedded database', ['--project', 'server']);

const postgres = await startPostgres();
if (postgres) {
  try {
    tests('Server, PostgreSQL', ['--project', 'server'], { TEST_DATABASE_URL: postgres.address });
  } finally {
    postgres.stop();
  }
}

const { ensureBuilt } = await import('./build.mjs');
await ensureBuilt();
tests('Journeys in the browser', ['--project', 'journeys'], { CHROMIUM: chromium });

rmSync(reports, { recursive: true, force: true });
console.log(`\n${total.passed} passed, ${total.failed} failed`);
process.exit(total.failed > 0 ? 1 : 0);

function step(title, tool, args, env = {}) {
  console.log(`\n── ${title}`);
  const started = Date.now();
  const { status } = spawnSync(join(root, 'node_modules/.bin', tool), args, {
    cwd: root,
    stdio: 'inherit',
    env: { ...process.env, ...env },
    shell: process.platform === 'win32',
  });
  console.log(`   ${((Date.now() - started) / 1000).toFixed(1)} s`);
  if (status === 0) return true;
  total.failed += 1;
  return false;
}

function tests(title, args, env) {
  const file = join(reports, `${title}.json`);
  const passed = step(
    title,
    'vitest',
    [
      'run',
      ...args,
      ...only,
      ...(only.length > 0 ? ['--passWithNoTests'] : []),
      '--reporter=default',
      '--reporter=json',
      `--outputFile.json=${file}`,
    ],
    env,
  );
  const { numPassedTests, numFailedTests } = JSON.parse(readFileSync(file, 'utf8'));
  total.passed += numPassedTests;
  // The step itself counts as one failure; the tests that failed are named in their place.
  if (!passed && numFailedTests > 0) total.failed += numFailedTests - 1;
}
