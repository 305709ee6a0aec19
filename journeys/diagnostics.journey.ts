import { expect, it } from 'vitest';
import { sql } from '../server/database/sql';
import { stage } from './harness';
import { confirmedAccount, signIn } from './people';
import { makeWorkspace, shows } from './workspaceScreen';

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

it('a report of a problem shows what was done and printed, without the secrets in it', async () => {
  await confirmedAccount(theStage, 'ana@example.com', { terms: true });
  await makeWorkspace(theStage, 'ana@example.com', 'Norte');
  const page = await signIn(await theStage.profile(), 'ana@example.com');
  await shows(page, 'Norte');
  const token = await page.evaluate(() => {
    const token = String(localStorage.getItem('authToken'));
    console.log('Sesión', token, { password: 'SECRET4' });
    const button = document.body.appendChild(document.createElement('button'));
    button.textContent = `Copiar ${token}`;
    button.click();
    history.replaceState(history.state, '', `#refresh_token=SECRET5`);
    return token;
  });

  await page.getByRole('button', { name: 'Ana', exact: true }).click();
  await page.getByRole('button', { name: 'Reportar un bug' }).click();
  await page.getByRole('button', { name: 'Ver exactamente lo que se envía' }).click();
  const shown = await page.locator('pre').innerText();
  expect(shown).toContain('Sesión «jwt»');
  expect(shown).toContain('Copiar «jwt»');
  expect(shown).not.toMatch(/SECRET\d/);
  for (const part of token.split('.')) expect(shown).not.toContain(part);
});
