// `npm run bench`: what people wait for, as they have it, beside the bare part that it is built on. Most figures are
// ratios taken in one run, so that they hold on any machine. `npm run bench editor canvas` measures these alone.
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { chromium } from 'playwright-core';
import { ensureBuilt } from '../build.mjs';
import { ensureChromium } from '../chromium.mjs';
import { clearAtEnd } from '../ending.mjs';
import { startPostgres } from '../postgres.mjs';
import { fullMonth } from './calendar';
import { largeBoard } from './canvas';
import { changeOfAColleague } from './colleagues';
import { longDocument } from './editor';
import { functionAgainstItsSql } from './functions';
import { textsOfEveryShape } from './longTexts';
import { beginSection, missedGoals, noteFailure } from './report';
import { type Setting, stopServers } from './setting';
import { editUntilOthersSeeIt } from './together';
import { firstVisit } from './visit';
import { afterFiveYears } from './years';

const BENCHES: Record<string, (setting: Setting) => Promise<void>> = {
  async functions(setting) {
    await functionAgainstItsSql(setting);
    await textsOfEveryShape(setting);
  },
  visit: firstVisit,
  editor: longDocument,
  together: editUntilOthersSeeIt,
  calendar: fullMonth,
  canvas: largeBoard,
  colleagues: changeOfAColleague,
  years: afterFiveYears,
};

const asked = process.argv.slice(2);
const unknown = asked.filter((name) => !(name in BENCHES));
if (unknown.length > 0) {
  console.error(`There is no ${unknown.join(', ')}, only ${Object.keys(BENCHES).join(', ')}.`);
  process.exit(1);
}

const buildDir = process.env.BUILD_DIR || mkdtempSync(join(tmpdir(), 'quorvanelle-bench-'));
if (!process.env.BUILD_DIR) clearAtEnd(() => rmSync(buildDir, { recursive: true, force: true }));
process.env.BUILD_DIR = buildDir;
await ensureBuilt();
const postgres = await startPostgres();
if (postgres) process.env.TEST_DATABASE_URL = postgres.address;
else console.log('Without PostgreSQL: the embedded database shares the thread of the server.');
const executablePath = ensureChromium();
const browser = await chromium.launch(executablePath ? { executablePath } : {});
try {
  for (const [name, measure] of Object.entries(BENCHES)) {
    if (asked.length > 0 && !asked.includes(name)) continue;
    beginSection(name);
    await measure({ browser, buildDir }).catch(noteFailure);
    await stopServers();
  }
} finally {
  await browser.close();
  postgres?.stop();
}
const missed = missedGoals();
console.log(missed.length > 0 ? `\nMissed:\n  ${missed.join('\n  ')}` : '\nAll goals are met.');
