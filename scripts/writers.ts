// `npm run writers`: people type into each kind of text while tabs close, networks fail and the server is killed.
// A thousand words a text, unless another number is given; none may be lost. `journeys/` has a short form of it.
import { type ChildProcess, spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { setTimeout as pause } from 'node:timers/promises';
import { chromium } from 'playwright-core';
import {
  faultsIn,
  signedIn,
  type Trouble,
  Writer,
  type WrittenText,
  writeFromOutside,
} from '../journeys/writers';
import { type KindOfText, makeText, makeWriters } from '../journeys/writtenTexts';
import { readSettings } from '../server/settings';
import { startServer } from '../server/start';
import type { TestPerson } from '../server/testing/person';
import { ensureBuilt } from './build.mjs';
import { ensureChromium } from './chromium.mjs';

const KINDS: KindOfText[] = ['document', 'day', 'summary', 'shared summary'];
const LETTERS = 'abcd';
const KILLED_EVERY_MS = 45_000;

const [given = '1000', ...only] = process.argv.slice(2);
const words = Math.ceil(Number(given) / LETTERS.length);
const outside = Math.ceil(words / 10);
const kinds = KINDS.filter((kind) => only.length === 0 || only.includes(kind));

await ensureBuilt();
const dataDir = await mkdtemp(join(tmpdir(), 'quorvanelle-writers-'));
const { url, people, texts } = await prepare();
const server = keepRunning(url);
const executablePath = ensureChromium();
const browser = await chromium.launch(executablePath ? { executablePath } : {});
let faults = 0;
for (const [index, kind] of kinds.entries())
  faults += await write(kind, texts[index] as WrittenText);
await browser.close();
await server.stop();
await rm(dataDir, { recursive: true, force: true });
process.exit(faults > 0 ? 1 : 0);

/** The people, and a text of each kind. */
async function prepare() {
  const first = await startServer({ ...readSettings({}), port: 0, dataDir });
  const { people, workspace } = await makeWriters(first, ['ana', 'beto', 'carla', 'programa']);
  const program = people.at(-1) as TestPerson;
  const texts: WrittenText[] = [];
  for (const kind of kinds) {
    texts.push(await makeText(first, kind, { letters: `${LETTERS}p`, workspace, program }));
  }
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
  const contexts = [];
  for (const person of people.slice(0, 3)) {
    const context = await browser.newContext({ locale: 'es-AR', timezoneId: 'UTC' });
    await signedIn(context, person);
    contexts.push(context);
  }
  const [anas, betos, carlas] = contexts as [
    (typeof contexts)[0],
    (typeof contexts)[0],
    (typeof contexts)[0],
  ];
  const writers = [anas, anas, betos, carlas].map(
    (context, index) => new Writer(LETTERS.charAt(index), context, url, text),
  );
  await Promise.all(writers.map((writer) => writer.open()));
  await Promise.all([
    ...writers.map((writer) => writer.write(1, words, troubles())),
    writeFromOutside(text, 'p', outside),
  ]);
  await pause(5_000);
  const found = new Set<string>();
  for (const writer of writers) {
    await writer.reload();
    const now = async () => {
      const all = await writer.words();
      return [...LETTERS]
        .flatMap((letter) => faultsIn(all, letter, words))
        .concat(faultsIn(all, 'p', outside));
    };
    let left = await now();
    for (let waited = 0; left.length > 0 && waited < 30; waited++) {
      await pause(1_000);
      left = await now();
    }
    for (const fault of left) found.add(fault);
  }
  await Promise.all(contexts.map((context) => context.close()));
  const minutes = ((Date.now() - started) / 60_000).toFixed(1);
  const total = words * LETTERS.length + outside;
  console.log(`${kind.padEnd(15)} ${total} words in ${minutes} min: ${found.size || 'no'} faults`);
  for (const fault of [...found].slice(0, 20)) console.log(`  ${fault.slice(0, 300)}`);
  return found.size;
}

/** Something goes wrong for each writer every thirty words or so. */
function troubles(): Partial<Record<number, Trouble>> {
  const kinds: Trouble[] = ['offline', 'reload', 'close', 'late', 'close offline'];
  const all: Partial<Record<number, Trouble>> = {};
  for (let word = 10; word < words - 10; word += 20 + Math.floor(Math.random() * 20)) {
    all[word] = kinds[Math.floor(Math.random() * kinds.length)] as Trouble;
  }
  return all;
}
