import type { Page } from 'playwright-core';
import { beforeAll, expect, it } from 'vitest';
import { sql } from '../server/database/sql';
import { call } from './calls';
import { type Profile, stage } from './harness';
import { lines, text, writeBehind } from './openText';
import { signIn } from './people';
import { makeTwoColleagues, makeWorkspace, shows } from './workspaceScreen';

const theStage = stage();

let workspace: string;
/** Types on, whatever Ana does meanwhile. */
let beto: Profile;
let ana: Page;

beforeAll(async () => {
  workspace = await makeTwoColleagues(theStage);
  ana = await signIn(await theStage.profile(), 'ana@example.com');
  beto = await theStage.profile();
  await signIn(beto, 'beto@example.com');
});

const typeOn = (page: Page, words: string) => page.keyboard.type(words, { delay: 30 });

it.each([
  { kind: 'document', tab: 'documents&doc', gone: 'No pudimos abrir este documento' },
  { kind: 'meeting', tab: 'transcriber&recap', gone: 'No pudimos abrir este recap' },
])(
  'who types in a $kind that is deleted and taken back goes on there, and changes nothing else',
  async ({ kind, tab, gone }) => {
    const written = { content: '<p>Uno</p><p>Dos</p>', notes: '<p>Uno</p><p>Dos</p>' };
    const fields = { workspace_id: workspace, name: 'Acta', ...written };
    const { id } = await call(ana, `create-${kind}`, fields);
    const page = await beto.open(`/workspace?ws=${workspace}&tab=${tab}=${id}`);
    await text(page).waitFor();
    await writeBehind(page, 'Uno', ' y más');
    await page.getByText('Guardado').first().waitFor();
    await call(ana, `delete-${kind}`, { id }, 'DELETE');
    while (!(await page.getByText(gone).isVisible())) await typeOn(page, ' a');
    await typeOn(page, ' b c');
    await call(ana, 'manage-trash', { action: 'restore', type: kind, id });
    while (!(await text(page).isVisible())) await typeOn(page, ' d');
    await page.locator('.bn-editor:focus').waitFor();
    await typeOn(page, ' fin');
    // The text may go away, and come back, between a space and its letter.
    await expect
      .poll(() => lines(page))
      .toEqual([expect.stringMatching(/^Uno y más( a)* ?d?( d)* fin$/), 'Dos']);
    await page.getByRole('heading', { name: 'Acta', exact: true }).first().waitFor();
    await page.close();
  },
);

it('whose recap is moved away has the unsaved words before them, and finds them again', async () => {
  const fields = { workspace_id: workspace, name: 'Ventas', notes: '<p>Uno</p>' };
  const { id } = await call(ana, 'create-meeting', fields);
  const page = await beto.open(`/workspace?tab=transcriber&ws=${workspace}`);
  await page.getByText('Ventas').click();
  await writeBehind(page, 'Uno', ' y lo de Beto');
  const own = await makeWorkspace(theStage, 'ana@example.com', 'Mía');
  await call(ana, 'move-to-workspace', { tipo: 'recap', id, workspace_id: own });
  const words = page.getByText(/^Uno y lo de Beto/);
  while (!(await page.getByText('Esto lo escribiste vos').isVisible())) await typeOn(page, ' a');
  await typeOn(page, ' b c');
  await words.waitFor();
  await page.getByRole('button', { name: 'Volver' }).click();
  await words.waitFor({ state: 'hidden' });
  await page.goBack();
  await words.waitFor();
});

it('a task that is being named or written stays under the hands until that is done', async () => {
  const make = (title: string) => call(ana, 'create-task', { workspace_id: workspace, title });
  const close = (task: { id: number }) =>
    call(ana, 'update-task', { task_id: task.id, status: 'completed' });
  const tasks = () =>
    theStage.server.services.db.many<{ title: string; status: string }>(
      sql`select title, status from tasks where workspace_id = ${workspace} order by id`,
    );
  const [alfa, beta] = [await make('Alfa'), await make('Beta')];
  const page = await beto.open(`/workspace?tab=tasks&ws=${workspace}`);
  await shows(page, 'Norte');
  await page.getByText('Alfa', { exact: true }).dblclick();
  await typeOn(page, 'Llamar');
  const heard = page.waitForResponse(/process-tasks/);
  await close(alfa);
  await heard;
  await typeOn(page, ' a Carla y contarle');
  await page.keyboard.press('Enter');
  // What goes on being typed after the row has gone ticks off nothing.
  await page.getByText('Llamar a Carla y contarle').waitFor({ state: 'hidden' });
  await typeOn(page, ' a b');
  expect(await page.getByRole('dialog').count()).toBe(0);

  await page.getByTitle('Cómo se organizan las tareas').click();
  await page
    .getByRole('complementary')
    .getByRole('button', { name: 'Proyecto', exact: true })
    .click();
  await page.getByRole('button', { name: 'Kanban', exact: true }).click();
  await page.getByRole('region').getByRole('button', { name: 'Nueva tarea' }).click();
  await typeOn(page, 'Pedir');
  const heardAgain = page.waitForResponse(/process-tasks/);
  await close(beta);
  await heardAgain;
  await page.getByText('Beta', { exact: true }).waitFor({ state: 'hidden' });
  await typeOn(page, ' el presupuesto');
  await page.keyboard.press('Enter');
  await expect.poll(tasks).toEqual([
    { title: 'Llamar a Carla y contarle', status: 'completed' },
    { title: 'Beta', status: 'completed' },
    { title: 'Pedir el presupuesto', status: 'pending' },
  ]);
});
