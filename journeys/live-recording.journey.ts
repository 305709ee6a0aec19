import { expect, it } from 'vitest';
import { sql } from '../server/database/sql';
import { stage } from './harness';
import { signIn } from './people';
import { signedIn, startRecording } from './recorder';
import { babbleFile, speechModel } from './speech';
import { shows } from './workspaceScreen';

const EMAIL = 'ana@example.com';
const NAME = 'Semanal de producto con los equipos de Montevideo, Córdoba y Rosario';
const story = stage({}, { hears: await babbleFile() });
const model = await speechModel(story);

it('a recording is followed, written along with and stopped from another device', async () => {
  model.says('Empezamos por el presupuesto.');
  const page = await signedIn(story, EMAIL);
  const other = await signIn(await story.profile(), EMAIL);
  await shows(other, 'Equipo');

  const recorder = await startRecording(page);
  await recorder.getByLabel('Título').fill(NAME);
  await recorder.getByRole('tab', { name: 'Notas' }).click();
  const notes = recorder.locator('[contenteditable=true]');
  await notes.click();
  await page.keyboard.type('* uno');
  await page.keyboard.press('Enter');
  await page.keyboard.press('Tab');
  await page.keyboard.type('dos');

  await other.getByRole('button', { name: 'Abrir control de grabación en vivo' }).click();
  const live = other.getByRole('region', { name: 'Grabación en vivo' });
  await live.getByRole('heading', { name: NAME }).waitFor();
  await live.getByText('Empezamos por el presupuesto.').waitFor();
  expect(await live.evaluate((box) => box.scrollWidth - box.clientWidth)).toBe(0);
  const field = live.getByLabel('Notas');
  await expect.poll(() => field.inputValue()).toMatch(/^uno\ndos/);
  await field.evaluate((element: HTMLTextAreaElement) => element.setSelectionRange(3, 3));
  await field.pressSequentially('\nnuevo');
  await notes.getByText('nuevo').waitFor();
  expect(await notes.innerText()).toMatch(/uno\s+nuevo\s+dos/);

  await live.getByRole('button', { name: 'Silenciar' }).click();
  await live.getByText(/^Silenciado/).waitFor();
  await recorder.getByRole('button', { name: 'Mic silenciado' }).waitFor();

  await live.getByRole('button', { name: 'Detener' }).click();
  await live.getByRole('button', { name: '¿Seguro?' }).click();
  await recorder.waitFor({ state: 'detached' });
  await live.waitFor({ state: 'detached' });
  const recap = () =>
    story.server.services.db.one<{ name: string; user_notes: string }>(
      sql`select name, user_notes from meetings`,
    );
  expect((await recap()).name).toBe(NAME);
  await expect.poll(async () => (await recap()).user_notes).toContain('nuevo');
});
