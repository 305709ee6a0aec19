import { createHash, randomBytes } from 'node:crypto';
import { mkdtemp, readdir, readFile, rm } from 'node:fs/promises';
import { createServer, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, beforeEach, expect, it } from 'vitest';
import { download, type Wanted, WrongFile } from './download';

const content = randomBytes(300_000);
/** How the server treats one request after the other; then it is a good one. */
let faults: ('breaks off' | 'wrong byte' | 'sends everything' | 'refuses')[] = [];
let ranges: (string | undefined)[] = [];
let server: Server;
let folder: string;
let wanted: Wanted;

beforeAll(async () => {
  server = createServer((request, response) => {
    const { range } = request.headers;
    ranges.push(range);
    const fault = faults.shift();
    if (fault === 'refuses') return void response.writeHead(500).end();
    const start = fault === 'sends everything' ? 0 : Number(/\d+/.exec(range ?? '')?.[0] ?? 0);
    const rest = Buffer.from(content.subarray(start));
    if (fault === 'wrong byte') rest[5] = (rest[5] ?? 0) ^ 1;
    response.writeHead(start > 0 ? 206 : 200, { 'content-length': rest.length });
    if (fault !== 'breaks off') return void response.end(rest);
    response.write(rest.subarray(0, 100_000), () => setTimeout(() => response.destroy(), 20));
  });
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve));
});
beforeEach(async () => {
  folder = await mkdtemp(join(tmpdir(), 'quorvanelle-download-'));
  const { port } = server.address() as AddressInfo;
  wanted = {
    address: `http://127.0.0.1:${port}/model.bin`,
    sum: createHash('sha256').update(content).digest('hex'),
    file: join(folder, 'models', 'model.bin'),
  };
  faults = [];
  ranges = [];
  return () => rm(folder, { recursive: true });
});
afterAll(() => server.close());

const run = (progress: number[] = []) =>
  download(wanted, { pause: 1, onProgress: (done) => progress.push(done) });
const stored = async () => Buffer.compare(await readFile(wanted.file), content) === 0;

it('goes on where it broke off', async () => {
  faults = ['breaks off', 'refuses', 'breaks off'];
  const progress: number[] = [];
  await run(progress);
  expect(await stored()).toBe(true);
  expect(ranges).toEqual([undefined, 'bytes=100000-', 'bytes=100000-', 'bytes=200000-']);
  expect(progress.at(-1)).toBe(content.length);
  expect(await readdir(join(folder, 'models'))).toEqual(['model.bin']);
});

it('starts again with a server that can only send everything', async () => {
  faults = ['breaks off', 'sends everything'];
  await run();
  expect(await stored()).toBe(true);
});

it('never takes a file with a wrong byte', async () => {
  faults = ['wrong byte'];
  await run();
  expect(await stored()).toBe(true);

  await rm(wanted.file);
  faults = ['wrong byte', 'wrong byte'];
  await expect(run()).rejects.toBeInstanceOf(WrongFile);
  expect(await readdir(join(folder, 'models'))).toEqual([]);
});

it('gives up where nothing comes at all', async () => {
  faults = Array(20).fill('refuses');
  await expect(run()).rejects.toThrow('500');
  expect(ranges).toHaveLength(5);
});
