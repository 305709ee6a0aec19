// `npm run writers`: people type into each kind of text while tabs close, networks fail and the server is killed.
// A thousand words a text, unless another number is given; none may be lost. `journeys/` has a short form of it.
// `npm run writers sequences 300 1` has editors alone try 300 sequences of each kind, from the first on, which are the
// same each time; a single one tells what was done.
import { type ChildProcess, spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { chromium } from 'playwright-core';
import { signedIn, type Trouble, type WrittenText, writeTogether } from '../journeys/writers';
import { type KindOfText, makeText, makeWriters } from '../journeys/writtenTexts';
import { readSettings } from '../server/settings';
import { startServer } from '../server/start';
import { ensureBuilt } from './build.mjs';
import { ensureChromium } from './chromium.mjs';

const KINDS: KindOfText[] = [
  'document',
  'day',
  'summary',
  'shared summary',
  'table in a summary',
  'note on a board',
];
/** One of the three people has two. */
const TABS = 4;
const KILLED_EVERY_MS = 45_000;

const [given = '1000', ...only] = process.argv.slice(2);
if (given === 'sequences') {
  const [SEQUENCES = '300', FIRST_SEQUENCE = '1'] = only;
  const tests = ['vitest', 'run', 'src/editor/together/sequences.test.ts', '--silent'];
  const env = { ...process.env, SEQUENCES, FIRST_SEQUENCE };
  const [code] = await once(spawn('npx', tests, { env, stdio: 'inherit' }), 'exit');
  process.exit(code);
}
const words = Math.ceil(Number(given) / TABS);
const kinds = KINDS.filter((kind) => only.length === 0 || only.includes(kind));

await ensureBuilt();
const dataDir = await mkdtemp(join(tmpdir(), 'quorvanelle-writers-'));
const { url, people, texts } = await prepare();
const server = keepRunning(url);
const executablePath = ensureChromium();
const browser = await chromium.launch(executablePath ? { executablePath } : {});
let faults = 0;
for (const [kind, text] of texts) faults += await write(kind, text);
await browser.close();
await server.stop();
await rm(dataDir, { recursive: true, force: true });
process.exit(faults > 0 ? 1 : 0);

/** The people, and a text of each kind. */
async function prepare() {
  const first = await startServer({ ...readSettings({}), port: 0, dataDir });
  const { people, program, workspace } = await makeWriters(first);
  const texts = new Map<KindOfText, WrittenText>();
  for (const kind of kinds) texts.set(kind, await makeText(first, kind, { workspace, program }));
  await first.stop();
  return { url: first.url, people, texts };
}

/** A server that is killed again and again, and started at once. */
function keepRunning(address: string) {
  let child: ChildProcess;
  let isOver = false;
  const run = () => {
    child = spawn(process.execPath, ['--import', 'tsx', 'server/main.ts'], {
      env: { ...process.env, PORT: new URL(address).port, DATA_DIR: dataDir },
      stdio: ['ignore', 'ignore', 'inherit'],
    });
  };
  run();
  const killing = setInterval(async () => {
    child.kill('SIGKILL');
    await once(child, 'exit');
    if (!isOver) run();
  }, KILLED_EVERY_MS);
  return {
    async stop() {
      isOver = true;
      clearInterval(killing);
      if (child.exitCode !== null || child.signalCode !== null) return;
      child.kill();
      await once(child, 'exit');
    },
  };
}

async function write(kind: KindOfText, text: WrittenText): Promise<number> {
  const started = Date.now();
  const devices = await Promise.all(
    people.map(async (person) => {
      const device = await browser.newContext({ locale: 'es-AR', timezoneId: 'UTC' });
      await signedIn(device, person);
      return device;
    }),
  );
  const troubles = Array.from({ length: TABS }, someTroubles);
  const { faults, total } = await writeTogether(devices, { url, text, words, troubles });
  await Promise.all(devices.map((device) => device.close()));
  const minutes = ((Date.now() - started) / 60_000).toFixed(1);
  console.log(
    `${kind.padEnd(18)} ${total} words in ${minutes} min: ${faults.length || 'no'} faults`,
  );
  for (const fault of faults.slice(0, 20)) console.log(`  ${fault.slice(0, 300)}`);
  if (faults.length > 0) console.log(`  what broke: ${JSON.stringify(troubles)}`);
  return faults.length;
}

/** Something goes wrong for each writer every thirty words or so. */
function someTroubles(): Partial<Record<number, Trouble>> {
  const kinds: Trouble[] = [
    ...(['offline', 'reload', 'close', 'late', 'close offline'] as const),
    // Others go on writing in the line.
    ...(['indent', 'heading', 'part', 'join', 'drag'] as const),
    ...(['undone: indent', 'undone: heading'] as const),
    ...(['gone: indent', 'gone: heading', 'gone: part', 'gone: join'] as const),
  ];
  const all: Partial<Record<number, Trouble>> = {};
  for (let word = 10; word < words - 10; word += 20 + Math.floor(Math.random() * 20)) {
    all[word] = kinds[Math.floor(Math.random() * kinds.length)] as Trouble;
  }
  return all;
}
