// `npm run bench`: figures taken in one run, most of them ratios, so that they hold on any machine.
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { chromium } from 'playwright-core';
import { sql } from '../server/database/sql';
import { startTestServer, type TestPerson, type TestServer } from '../server/testing/server';
import { fullMonth } from './benchCalendar';
import { largeBoard } from './benchCanvas';
import { editorAgainstTheBareOne } from './benchEditor';
import { editUntilOthersSeeIt } from './benchTogether';
import { afterFiveYears } from './benchYears';
import { ensureBuilt } from './build.mjs';
import { ensureChromium } from './chromium.mjs';
import { countScripts } from './countScripts';
import { signedIn } from './signedIn';

const REQUESTS = 3000;

const buildDir = await mkdtemp(join(tmpdir(), 'quorvanelle-bench-'));
process.env.BUILD_DIR = buildDir;
await ensureBuilt();
const server = await startTestServer({ buildDir });
const ana = await server.person('ana');
for (const name of ['Uno', 'Dos', 'Tres']) await ana.call('create-workspace', { name });

await functionAgainstItsSql(server, ana);
await scriptsBefore(server, ana);

await server.stop();
await rm(buildDir, { recursive: true, force: true });

/** A named function with everything around it, and its one query alone. */
async function functionAgainstItsSql({ services }: TestServer, person: TestPerson) {
  const asked = await rate(() => person.call('get-user-workspaces', {}, 'GET'));
  const bare = await rate(() =>
    services.db.many(sql`
      select workspaces.id, name, settings, workspace_type, mine.role, created_at,
        (select count(*) from workspace_members where workspace_id = workspaces.id) as member_count
      from workspace_members mine join workspaces on workspaces.id = mine.workspace_id
      where mine.user_id = ${person.id}
      order by created_at, workspaces.id`),
  );
  console.log(`get-user-workspaces      ${asked.toFixed(0)} requests/s`);
  console.log(
    `  its SQL alone          ${bare.toFixed(0)}/s, ${(bare / asked).toFixed(1)} times as many`,
  );
}

async function rate(once: () => Promise<unknown>): Promise<number> {
  for (let warm = 0; warm < 200; warm++) await once();
  const started = performance.now();
  let left = REQUESTS;
  const worker = async () => {
    while (left-- > 0) await once();
  };
  await Promise.all(Array.from({ length: 8 }, worker));
  return REQUESTS / ((performance.now() - started) / 1000);
}

/** JavaScript sent before a page can be used, gzipped. */
async function scriptsBefore({ url }: TestServer, person: TestPerson) {
  const executablePath = ensureChromium();
  const browser = await chromium.launch(executablePath ? { executablePath } : {});
  const signIn = await browser.newPage();
  const beforeSignIn = countScripts(signIn);
  await signIn.goto(`${url}/login`);
  await signIn.locator('input[type=password]').waitFor();
  console.log(`before the sign-in page  ${await beforeSignIn()} kB of JavaScript`);

  const context = await signedIn(browser, person);
  const workspace = await context.newPage();
  const beforeWorkspace = countScripts(workspace);
  await workspace.goto(`${url}/workspace`);
  await workspace.locator('#qv-main-content').waitFor();
  console.log(`before the workspace     ${await beforeWorkspace()} kB of JavaScript`);
  await editorAgainstTheBareOne(context);
  await editUntilOthersSeeIt(context, person, url);
  await fullMonth(context, person, url);
  await largeBoard(browser, person, url);
  await afterFiveYears(browser, buildDir);
  await browser.close();
}
