import { expect, it } from 'vitest';
import { sql } from '../server/database/sql';
import { stage } from './harness';

const theStage = stage();

it('an error on the page that finishes a sign-in is filed without the secrets around it', async () => {
  const ana = await theStage.profile();
  const page = await ana.open('/auth/callback?token_hash=SECRET1&type=magiclink');
  await page.getByRole('button').first().waitFor();

  const printed = page.waitForEvent('console');
  const filed = page.waitForResponse('**/rest/v1/client_errors');
  await page.evaluate(() => {
    console.log('password=SECRET2');
    setTimeout(() => {
      throw new Error('broken with apiKey=SECRET3');
    });
  });
  expect((await printed).text()).toBe('password=SECRET2');
  expect((await filed).status()).toBe(201);
  const rows = await theStage.server.services.db.many(sql`select * from client_errors`);
  expect(rows).toMatchObject([
    {
      source: 'window.onerror',
      message: 'Uncaught Error: broken with apiKey=«oculto»',
      url: expect.stringContaining('token_hash=«oculto»&type=magiclink'),
    },
  ]);
  expect(JSON.stringify(rows)).not.toContain('SECRET');
});
