import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { startFakeModel } from '../server/testing/fakeModel';
import { call } from './calls';
import { stage } from './harness';
import { signIn } from './people';
import { makeTwoColleagues } from './workspaceScreen';

const model = await startFakeModel({ pause: 20 });
const theStage = stage({ aiUrl: model.url });
afterAll(() => model.stop());

/** What the coming summaries say; the same model finds nothing else in a recap. */
const summaries = (text: string) =>
  model.says((asked) => (asked.text.includes('Answer with JSON') ? '{}' : text));

let workspace: string;
let ana: Page;
let beto: Page;

beforeAll(async () => {
  workspace = await makeTwoColleagues(theStage);
  [ana, beto] = await Promise.all([inRecaps('ana'), inRecaps('beto')]);
});

async function inRecaps(name: string): Promise<Page> {
  const page = await signIn(await theStage.profile(), `${name}@example.com`);
  await page.getByRole('navigation').getByRole('button', { name: 'Recaps' }).click();
  await page.getByRole('heading', { name: 'Cronológico' }).waitFor();
  return page;
}

const record = async (name: string, transcription = `[00:05] Ana: Hablamos de ${name}.`) =>
  (await call(ana, 'create-meeting', { workspace_id: workspace, name, transcription })).id;
const row = (page: Page, name: string) => page.getByRole('article').filter({ hasText: name });
const names = (page: Page) =>
  page
    .getByRole('article')
    .evaluateAll((rows) => rows.map((each) => each.querySelector('button')?.title));

async function summarise({ replacesOwnWords = false } = {}) {
  await ana.getByRole('button', { name: 'Generar resumen con IA' }).first().click();
  const dialog = ana.getByRole('dialog');
  if (replacesOwnWords) await dialog.getByRole('button', { name: 'Seguir' }).click();
  await dialog.getByRole('button', { name: 'Generar' }).click();
}

it('what colleagues record, rename and delete shows by itself', async () => {
  const id = await record('Semanal');
  await row(beto, 'Semanal').waitFor();
  await call(ana, 'update-meeting', { id, name: 'Mensual' }, 'PUT');
  await row(beto, 'Mensual').waitFor();
  await row(ana, 'Mensual').click({ button: 'right' });
  await ana.getByRole('menuitem', { name: 'Eliminar…' }).click();
  await ana.getByRole('dialog').getByRole('button', { name: 'Eliminar' }).click();
  await row(beto, 'Mensual').waitFor({ state: 'detached' });
  expect(await names(ana)).toEqual([]);
});

it('recaps that follow each other become one, with a summary and a title of its own', async () => {
  for (const name of ['Plan 1', 'Medio', 'Plan 2']) await record(name);
  await expect.poll(() => names(ana)).toEqual(['Plan 2', 'Medio', 'Plan 1']);
  const merge = ana.getByRole('button', { name: 'Mergear' });

  // What a search hides still lies between the two.
  await ana.keyboard.press('Control+f');
  await ana.keyboard.type('plan');
  await row(ana, 'Plan 1').click({ modifiers: ['Control'] });
  await row(ana, 'Plan 2').click();
  expect(await merge.getAttribute('title')).toMatch(/^Hay otro recap en el medio/);
  await ana.getByRole('button', { name: 'Borrar búsqueda' }).click();
  await row(ana, 'Medio').click();
  await row(ana, 'Plan 2').click();

  summaries('# Acuerdos de marzo\n\nHablamos de todo.');
  await merge.click();
  await ana.getByRole('dialog').getByRole('button', { name: 'Mergear' }).click();
  await ana.getByText('Hablamos de todo.').waitFor();
  await expect
    .poll(() => names(beto))
    .toEqual(['Plan 2', expect.stringMatching(/^Acuerdos de marzo/)]);
});

it('own words give way to a summary and to no refusal, and an undo brings them back', async () => {
  const id = await record('Propia');
  await ana.goto(`${theStage.url}/workspace?recap=${id}`);
  summaries('# Antes\n\nEl resumen viejo.');
  await summarise();
  await ana.getByText('El resumen viejo.').click();
  await ana.keyboard.press('End');
  await ana.keyboard.type(' Con lo mío.');
  summaries("I'm sorry, but I can't help with that request.");
  await summarise({ replacesOwnWords: true });
  await ana.getByText(/no escribió un resumen/).waitFor();
  await ana.getByText('El resumen viejo. Con lo mío.').waitFor();
  summaries('# Después\n\nEl resumen nuevo.');
  await summarise({ replacesOwnWords: true });
  await ana.getByText('El resumen nuevo.').click();
  await ana.keyboard.press('Control+z');
  await ana.getByText('El resumen viejo. Con lo mío.').waitFor();
});

it('a summary whose connection breaks is finished all the same, and takes the place of the older one', async () => {
  const id = await record('Larga');
  await ana.goto(`${theStage.url}/workspace?recap=${id}`);
  summaries('# Antes\n\nEl resumen viejo.');
  await summarise();
  await ana.getByText('El resumen viejo.').waitFor();

  // The page hears the first words only; the server goes on.
  await ana.route('**/summarize-meeting', async (route) => {
    const request = route.request();
    const headers = await request.allHeaders();
    void fetch(request.url(), { method: 'POST', headers, body: request.postData() });
    const first = { choices: [{ delta: { content: '# Desp' } }] };
    await route.fulfill({
      contentType: 'text/event-stream',
      body: `data: ${JSON.stringify(first)}\n\n`,
    });
  });
  summaries('# Después\n\nEl resumen nuevo.');
  await summarise();
  await ana.getByText(/terminando en segundo plano/).waitFor();
  await ana.getByText('El resumen nuevo.').waitFor();
  expect(await ana.getByText('El resumen viejo.').count()).toBe(0);
});
