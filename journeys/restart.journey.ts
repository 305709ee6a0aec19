import { expect, it } from 'vitest';
import { stage } from './harness';
import { confirmedAccount, signIn } from './people';
import { makeWorkspace, shows } from './workspaceScreen';

const theStage = stage();

it('a page stays while its server restarts, and then opens what it had not loaded yet', async () => {
  const email = `${crypto.randomUUID()}@example.com`;
  await confirmedAccount(theStage, email, { terms: true });
  await makeWorkspace(theStage, email, 'Norte');
  const page = await signIn(await theStage.profile(), email);
  let loads = 0;
  page.on('load', () => loads++);
  // Nothing is loaded before it is needed.
  await page.addInitScript(() => Object.assign(window, { requestIdleCallback: () => 0 }));
  await page.reload();
  await shows(page, 'Norte');

  await theStage.stop();
  const failed = page.waitForEvent('requestfailed', (request) =>
    request.url().includes('/assets/'),
  );
  await page.getByRole('button', { name: 'Tasks', exact: true }).click();
  await failed;
  await theStage.restart();
  await page.getByRole('button', { name: 'Nueva tarea' }).first().waitFor();
  expect(loads).toBe(1);
});
