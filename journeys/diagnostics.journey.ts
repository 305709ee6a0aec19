import { expect, it } from 'vitest';
import { stage } from './harness';

const { profile } = stage();

it('an error on the page that finishes a sign-in is filed without the secrets around it', async () => {
  const ana = await profile();
  const page = await ana.open('/auth/callback?token_hash=SECRET1&type=magiclink');
  await page.getByRole('button').first().waitFor();

  const filed = page.waitForRequest('**/rest/v1/client_errors');
  await page.evaluate(() => {
    console.log('password=SECRET2');
    setTimeout(() => {
      throw new Error('broken with apiKey=SECRET3');
    });
  });
  const row = (await filed).postDataJSON();
  expect(row).toMatchObject({
    source: 'window.onerror',
    message: 'Uncaught Error: broken with apiKey=«oculto»',
    url: expect.stringContaining('token_hash=«oculto»&type=magiclink'),
  });
  expect(JSON.stringify(row)).not.toContain('SECRET');
});
