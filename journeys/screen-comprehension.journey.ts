import { afterAll, beforeAll, expect, it } from 'vitest';
import { sql } from '../server/database/sql';
import { type FakeModel, startFakeModel } from '../server/testing/fakeModel';
import { stage } from './harness';
import { confirmedAccount, signIn } from './people';
import { babbleFile } from './speech';
import { makeWorkspace, shows } from './workspaceScreen';

const EMAIL = 'ana@example.com';
const story = stage({}, { hears: await babbleFile() });
let model: FakeModel;
beforeAll(async () => {
  model = await startFakeModel();
  await story.restart({ aiUrl: model.url, speechUrl: model.url });
});
afterAll(() => model?.stop());

it('what the desktop shows during a meeting is described once, and notes in its bubble reach the recap', async () => {
  await confirmedAccount(story, EMAIL, { terms: true });
  await makeWorkspace(story, EMAIL, 'Equipo');
  model.says(({ path, hasImage }) => {
    if (hasImage) return 'Una propuesta con tres precios.';
    return path.includes('/audio/') ? 'Miremos la propuesta.' : '- Listo';
  });
  const app = await story.profile();
  await app.addInitScript(() => {
    sessionStorage.setItem('quorvanelle_desktop_standin', '1');
    // The screen is looked at every ten seconds, which is long for a story.
    const { setInterval } = window;
    const sooner = (ms?: number) => (ms === 10_000 ? 400 : ms);
    window.setInterval = ((run: () => void, ms?: number) =>
      setInterval(run, sooner(ms))) as typeof window.setInterval;
  });
  const page = await signIn(app, EMAIL);
  await shows(page, 'Equipo');
  await page.getByRole('button', { name: 'Grabar' }).first().click();
  const recorder = page.getByRole('dialog', { name: 'Nueva Reunión' });
  await recorder.getByRole('button', { name: 'Entendido' }).click();
  await recorder.getByRole('switch', { name: 'Screen Comprensión' }).click();
  await recorder.getByRole('button', { name: /Cambiar/ }).click();
  const picker = page.getByRole('dialog', { name: 'Qué se mira' });
  await picker.getByText('en llamada').waitFor();
  // The call is suggested once: whoever wants the whole screen keeps it.
  await picker.getByRole('button', { name: /Pantalla completa/ }).click();
  await recorder.getByRole('button', { name: /Cambiar/ }).click();
  await picker.getByText('en llamada').waitFor();
  expect(await picker.locator('[aria-pressed=true]').innerText()).toMatch(/^Pantalla completa/);
  await picker.getByRole('button', { name: /Propuesta\.pdf/ }).click();
  await recorder.getByRole('button', { name: 'Grabar', exact: true }).click();

  await recorder.getByRole('tab', { name: /Screen Comprensión/ }).click();
  await recorder.getByText('Una propuesta con tres precios.').waitFor();

  // Meanwhile notes are taken, here and in the bubble that floats over other applications.
  await recorder.getByRole('tab', { name: 'Notas' }).click();
  const notes = recorder.locator('[contenteditable=true]');
  await notes.click();
  await page.keyboard.press('Control+b');
  await page.keyboard.type('tres precios');
  const inBubble = () => page.evaluate(() => window.quorvanelleStandIn?.state.bubble.notes);
  await expect.poll(inBubble).toMatch(/^tres precios/);
  await page.evaluate(() =>
    window.quorvanelleStandIn?.send('qv-bubble-notes', 'tres precios\nuno para socios'),
  );
  await notes.getByText('uno para socios').waitFor();
  expect(await notes.locator('strong').allInnerTexts()).toEqual(['tres precios']);

  await page.waitForTimeout(2000);
  expect(model.asked.filter(({ hasImage }) => hasImage)).toHaveLength(1);

  await recorder.getByRole('button', { name: 'Detener' }).click();
  await recorder.waitFor({ state: 'detached', timeout: 30_000 });
  const recap = await story.server.services.db.one<{ transcription: string; screen: string }>(
    sql`select transcription, screen_description screen from meetings`,
  );
  const [, time] = recap.screen.match(/^\[(\d\d:\d\d)\] Una propuesta con tres precios\.$/) ?? [];
  expect(recap.transcription).toContain(`[🖥 ${time}]`);
});
