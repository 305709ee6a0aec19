import { expect, it } from 'vitest';
import { stage } from './harness';

const { profile } = stage({
  deployment: {
    analyticsMeasurementId: 'G-ABCDEF1234',
    analyticsLoaderUrl: 'https://measure.test/tag.js',
    analyticsProductionHosts: ['127.0.0.1'],
  },
});

it('nothing is measured before a yes, no secret after it, and nothing after a no', async () => {
  const ana = await profile({ timezoneId: 'Europe/Madrid' });
  await ana.route('https://measure.test/**', (route) => route.fulfill({ body: '' }));
  const page = await ana.open('/confirm-email?token=SECRET&email=ana%40mail.test');
  const queue = () =>
    page.evaluate(() => {
      const { dataLayer = [] } = window as unknown as { dataLayer?: ArrayLike<unknown>[] };
      return dataLayer.map((command) => Array.from(command));
    });
  const views = async () => (await queue()).filter(([, name]) => name === 'page_view');

  const banner = page.getByRole('dialog', { name: 'Cookies de medición' });
  await banner.waitFor();
  expect(await queue()).toEqual([]);

  await banner.getByRole('button', { name: 'Aceptar' }).click();
  expect(await views()).toHaveLength(1);
  await page.evaluate(() => {
    // biome-ignore lint/suspicious/noDocumentCookie: stands for the service's own script.
    document.cookie = '_ga=GA1.1.1.2; path=/';
  });
  expect(await banner.count()).toBe(0);
  expect(JSON.stringify(await queue())).not.toMatch(/SECRET|mail\.test/);

  await page.evaluate(() => window.dispatchEvent(new CustomEvent('qv:consent-open')));
  await banner.getByRole('button', { name: 'Rechazar' }).click();
  expect((await ana.cookies()).map(({ name }) => name)).not.toContain('_ga');
  const before = (await queue()).length;
  await page.evaluate(() => {
    history.pushState(null, '', '/login');
    window.dispatchEvent(new PopStateEvent('popstate'));
  });
  await page.getByRole('heading', { name: 'Iniciar sesión' }).waitFor();
  expect(await queue()).toHaveLength(before);
});

it('where no consent is needed nobody is asked', async () => {
  const ana = await profile({ timezoneId: 'America/Montevideo' });
  const page = await ana.open('/login');
  await page.getByRole('heading', { name: 'Iniciar sesión' }).waitFor();
  expect(await page.getByRole('dialog').count()).toBe(0);
});
