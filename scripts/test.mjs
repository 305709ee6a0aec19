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
const MOST_SECOND_TRIES = 8;

ensureInstalled();
const chromium = ensureChromium();

check('Format and lint', 'biome', ['ci', '--error-on-warnings']);
check('Types', 'tsc', []);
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
journeys({ CHROMIUM: chromium });

rmSync(reports, { recursive: true, force: true });
console.log(`\n${total.passed} passed, ${total.failed} failed`);
process.exit(total.failed > 0 ? 1 : 0);

function check(title, tool, args) {
  if (!step(title, tool, args)) total.failed += 1;
}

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
  return status === 0;
}

function tests(title, args, env) {
  count(run(title, [...args, ...only], env));
}

/**
 * Each file of stories brings a server and browsers, and on a busy machine a page may answer too late.
 * Files with a failure get a second try, with new data and hardly any company. Many failures have
 * another cause.
 */
function journeys(env) {
  const title = 'Journeys in the browser';
  const first = run(title, ['--project', 'journeys', ...only], env);
  const failed = first.files.filter((file) => file.status !== 'passed');
  if (failed.length === 0 || failed.length > MOST_SECOND_TRIES) return count(first);

  const second = run(
    `${title}, second try of ${failed.length}`,
    ['--project', 'journeys', ...failed.map((file) => file.name)],
    env,
  );
  const passedBefore = first.passed - passedIn(failed);
  count({ ...second, passed: second.passed + passedBefore });
}

function passedIn(files) {
  const results = files.flatMap((file) => file.assertionResults);
  return results.filter((result) => result.status === 'passed').length;
}

function run(title, args, env) {
  const file = join(reports, `${title}.json`);
  const isWhole = step(
    title,
    'vitest',
    [
      'run',
      ...args,
      ...(only.length > 0 ? ['--passWithNoTests'] : []),
      '--reporter=default',
      '--reporter=json',
      `--outputFile.json=${file}`,
    ],
    env,
  );
  const report = JSON.parse(readFileSync(file, 'utf8'));
  return {
    passed: report.numPassedTests,
    // Something else than a test can fail, too.
    failed: isWhole ? 0 : Math.max(1, report.numFailedTests),
    files: report.testResults,
  };
}

function count({ passed, failed }) {
  total.passed += passed;
  total.failed += failed;
}
