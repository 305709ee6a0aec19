import { cp, mkdtemp, rename, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { buildInto } from '../scripts/build.mjs';
import { readSettings } from '../server/settings';
import { stage } from './harness';

const folder = await mkdtemp(join(tmpdir(), 'quorvanelle-versions-'));
const [served, next] = [join(folder, 'served'), join(folder, 'next')];

beforeAll(async () => {
  await Promise.all([
    cp(readSettings({ ...process.env }).buildDir, served, { recursive: true }),
    buildInto(next),
  ]);
});
afterAll(() => rm(folder, { recursive: true, force: true }));

const { profile } = stage({ buildDir: served });

it('an open page hears of a new version, and loads it when it needs a file that is gone', async () => {
  const ana = await profile();
  await ana.clock.install();
  const checked = ana.waitForEvent('response', (response) =>
    response.url().includes('/version.json'),
  );
  const page = await ana.open('/login');
  const notice = page.getByRole('status').filter({ hasText: 'Nueva versión disponible' });
  await checked;
  await page.getByRole('heading', { name: 'Iniciar sesión' }).waitFor();
  expect(await notice.count()).toBe(0);
  let loads = 0;
  page.on('load', () => loads++);

  await rename(served, join(folder, 'previous'));
  await rename(next, served);
  await ana.clock.fastForward(600_000);
  await notice.waitFor();

  await page.getByRole('link', { name: 'Creá una' }).click();
  await page.getByRole('button', { name: 'Crear cuenta' }).waitFor();
  expect(loads).toBe(1);
});
