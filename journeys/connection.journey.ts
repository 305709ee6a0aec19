import { expect, it } from 'vitest';
import { stage } from './harness';

const theStage = stage();

/** Stands for the page on which a provider asks whether the connection may be made. */
const PROVIDER = 'https://provider.test/authorize';

it('the window in which a connection was made tells the one that waits, and closes', async () => {
  const ana = await theStage.profile();
  const back = `${theStage.url}/login?doc=7&`;
  await ana.route(`${PROVIDER}**`, (route) =>
    route.fulfill({
      contentType: 'text/html',
      body: `<a href="${back}clickup_oauth=ok">Yes</a>
        <a href="${back}clickup_oauth=no&amp;error=denied">No</a>`,
    }),
  );
  const page = await ana.open('/login');
  const heading = page.getByRole('heading', { name: 'Iniciar sesión' });
  await heading.waitFor();

  const answer = async (choice: 'Yes' | 'No') => {
    const [popup] = await Promise.all([
      page.waitForEvent('popup'),
      page.evaluate((address) => {
        const outcome = new Promise((resolve) => {
          new BroadcastChannel('clickup-oauth').onmessage = ({ data }) => resolve(data);
        });
        Object.assign(window, { outcome });
        window.open(address, 'clickup-oauth', 'width=720,height=820');
      }, PROVIDER),
    ]);
    const closed = popup.waitForEvent('close');
    await popup.getByRole('link', { name: choice }).click();
    await closed;
    return page.evaluate(() => (window as unknown as { outcome: unknown }).outcome);
  };
  const source = 'clickup-oauth';
  expect(await answer('Yes')).toEqual({ source, ok: true, error: null });
  expect(await answer('No')).toEqual({ source, ok: false, error: 'denied' });

  // In any other window the same address only loses its result, and the application goes on.
  await page.goto(`${back}jira_oauth=ok`);
  await heading.waitFor();
  expect(new URL(page.url()).search).toBe('?doc=7');
});
