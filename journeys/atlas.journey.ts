import type { Page } from 'playwright-core';
import { beforeAll, expect, it } from 'vitest';
import { call, writeNote } from './calls';
import { type Profile, stage } from './harness';
import { signIn } from './people';
import { makeTwoColleagues } from './workspaceScreen';

const theStage = stage();

let workspace: string;
let ana: Profile;
let beto: Profile;
let home: Page;
const ids = new Map<string, number>();

const NAMES = [
  ...['Acme', 'Beta', 'Delta'].map((name) => [name, 'organization'] as const),
  ...['Portal', 'Login'].map((name) => [name, 'project'] as const),
  ...['Marta', 'Leo'].map((name) => [name, 'person'] as const),
];

beforeAll(async () => {
  workspace = await makeTwoColleagues(theStage);
  [ana, beto] = [await theStage.profile(), await theStage.profile()];
  home = await signIn(ana, 'ana@example.com');
  await signIn(beto, 'beto@example.com');
  const made = await call<{ id: number; canonical_name: string }[]>(home, 'upsert-knowledge', {
    workspace_id: workspace,
    entities: NAMES.map(([canonical_name, type]) => ({ canonical_name, type })),
  });
  for (const { id, canonical_name: name } of made) ids.set(name, id);
});

const idOf = (name: string) => ids.get(name) ?? 0;
const relate = (from: string, to: string) =>
  call(home, 'manage-entity-relation', {
    workspace_id: workspace,
    from_entity_id: idOf(from),
    to_entity_id: idOf(to),
  });

/** Opens the page of an entity, on one of its tabs. */
async function openEntity(person: Profile, name: string, tab = 'Conexiones'): Promise<Page> {
  const page = await person.open(`/workspace?tab=status&entidad=${name}`);
  await page.getByRole('heading', { name, exact: true }).waitFor();
  await page.getByRole('tab', { name: tab }).click();
  return page;
}
const ficha = (page: Page, name: string) => page.getByRole('article', { name, exact: true });
const chip = (page: Page, name: string) =>
  ficha(page, 'Beta').or(ficha(page, 'Acme')).getByRole('button', { name }).first();

it('both ends of a relation between a provider and a client tell the same, wherever it changes', async () => {
  const [acme, beta] = [await openEntity(ana, 'Acme'), await openEntity(beto, 'Beta')];
  await acme.getByRole('button', { name: 'organización', exact: true }).click();
  await acme.getByRole('menuitem', { name: 'Proveedor de' }).click();
  await acme.getByRole('option', { name: 'Beta' }).click();
  await chip(acme, 'Proveedor de Beta').waitFor();
  await chip(beta, 'Cliente de Acme').waitFor();

  await chip(beta, 'Cliente de Acme').click();
  await beta.getByRole('menuitemcheckbox', { name: 'Socio de' }).click();
  await chip(beta, 'Socio de Acme').waitFor();
  await chip(acme, 'Socio de Beta').waitFor();

  await chip(acme, 'Socio de Beta').click();
  await acme.getByRole('menuitem', { name: 'Quitar relación' }).click();
  await chip(beta, 'Socio de Acme').waitFor({ state: 'detached' });
  await acme.reload();
  await acme.getByRole('tab', { name: 'Conexiones' }).click();
  await acme.getByRole('button', { name: 'organización', exact: true }).waitFor();
  expect(await chip(acme, 'Beta').count()).toBe(0);
  await Promise.all([acme.close(), beta.close()]);
});

it('a refused relation is as it was, and says so', async () => {
  const page = await openEntity(ana, 'Delta');
  await page.route('**/manage-entity-relation', (route) =>
    route.fulfill({ status: 409, json: { success: false, error: 'Ahora no.' } }),
  );
  await page.getByRole('button', { name: 'proyecto', exact: true }).click();
  await page.getByRole('option', { name: 'Portal' }).click();
  await page.getByText('No se pudo cambiar la relación. Ahora no.').waitFor();
  expect(await ficha(page, 'Delta').getByRole('button', { name: 'Portal' }).count()).toBe(0);
  await page.close();
});

it('a name changes in the past when that is wanted, and whoever went on meanwhile stays there', async () => {
  const day = { workspace_id: workspace, date: '2027-01-05' };
  await writeNote(home, day, '<p>Llamó Marta</p>');
  const page = await openEntity(ana, 'Marta', 'Resumen');
  await page.route('**/update-knowledge-entity', async (route) => {
    await new Promise((resolve) => setTimeout(resolve, 1_500));
    await route.continue();
  });
  const rename = async (before: string, now: string, choice: RegExp) => {
    await ficha(page, before)
      .getByRole('button', { name: /^Renombrar etiqueta/ })
      .click();
    await page.getByRole('textbox', { name: 'Nombre' }).fill(now);
    await page.keyboard.press('Enter');
    await page.getByRole('button', { name: choice }).click();
    await page
      .getByRole('button', { name: /^(Cambiar el nombre|Renombrar y reescribir)$/ })
      .click();
  };
  const note = async () =>
    (await call<{ content: string }>(home, 'get-daily-note', day, 'GET')).content;

  await rename('Marta', 'Marta Paz', /^Sólo cambiar el nombre/);
  await page.getByRole('heading', { name: 'Marta Paz', exact: true }).waitFor();
  expect(await note()).toContain('Llamó Marta<');

  await rename('Marta Paz', 'Marta', /^Sólo cambiar el nombre/);
  await page.getByRole('heading', { name: 'Marta', exact: true }).waitFor();
  await rename('Marta', 'Eva', /^Cambiar el nombre y reescribir/);
  // It goes on while somebody else is looked at.
  await page.getByRole('complementary', { name: 'Atlas' }).getByText('Leo').click();
  await page.getByText(/^Renombrado · 1 nota/).waitFor();
  expect(await note()).toContain('Llamó Eva');
  expect(await page.getByRole('heading', { level: 2, name: 'Leo', exact: true }).count()).toBe(1);
  await page.close();
});

it('a double press in the graph opens one entity, and the whole map stays when somebody else changes it, and lies as it lay on return', async () => {
  await relate('Login', 'Portal');
  await relate('Leo', 'Portal');
  const page = await ana.open('/workspace?tab=status&sub=grafo');
  const canvas = page.getByRole('img', { name: 'Grafo del Atlas' });
  await canvas.waitFor();
  await page.getByText('3 entidades').waitFor();
  const spot = await theNode(page);
  await page.mouse.click(spot.x, spot.y);
  await page.mouse.click(spot.x, spot.y);
  const bar = page.getByRole('button', { name: /^Mostrar todo|^Ocultar otras/ });
  await bar.waitFor();
  await page.waitForURL(/entidad=/);
  const selected = new URL(page.url()).searchParams.get('entidad');
  expect(['Portal', 'Login', 'Leo']).toContain(selected);

  if ((await bar.textContent())?.startsWith('Mostrar')) await bar.click();
  await relate('Delta', 'Portal');
  await page.getByText('4 entidades').waitFor();
  await page.getByRole('button', { name: 'Ocultar otras' }).waitFor();

  const picture = () => canvas.evaluate((graph: HTMLCanvasElement) => graph.toDataURL());
  await page.getByRole('button', { name: 'Detalle' }).hover();
  const before = await picture();
  await page.getByRole('button', { name: 'Detalle' }).click();
  await canvas.waitFor({ state: 'detached' });
  await page.getByRole('button', { name: 'Grafo' }).click();
  await canvas.waitFor();
  await page.getByRole('button', { name: 'Detalle' }).hover();
  await expect.poll(async () => (await picture()) === before).toBe(true);
  expect(ana.errors.filter((error) => !/409|Ahora no/.test(error))).toEqual([]);

  await page.getByRole('button', { name: 'Mente' }).hover();
  await page.getByText('Vos', { exact: true }).click();
  await page.getByText('Tus próximas tareas').waitFor();
  await canvas.waitFor({ state: 'detached' });
});

/** Somewhere on the canvas the pointer turns into a hand that presses. */
async function theNode(page: Page): Promise<{ x: number; y: number }> {
  const canvas = page.getByRole('img', { name: 'Grafo del Atlas' });
  const box = await canvas.boundingBox();
  if (!box) throw new Error('The graph is not on the screen');
  for (let y = box.y + 30; y < box.y + box.height - 60; y += 20) {
    for (let x = box.x + 30; x < box.x + box.width - 30; x += 20) {
      await page.mouse.move(x, y);
      if ((await canvas.evaluate((element) => element.style.cursor)) === 'pointer') return { x, y };
    }
  }
  throw new Error('No node was found');
}

it('whoever is open in the graph is so after a reload, and Back leads from there to their page', async () => {
  const page = await openEntity(ana, 'Portal', 'Resumen');
  await page.getByRole('button', { name: 'Grafo', exact: true }).click();
  const relations = page.getByRole('complementary', { name: 'Relaciones' });
  await relations.getByRole('button', { name: /Login/ }).waitFor();
  await page.waitForURL(/sub=grafo/);
  await page.reload();
  await relations.getByRole('button', { name: /Login/ }).waitFor();
  await page.goBack();
  await ficha(page, 'Portal').waitFor();
  expect(page.url()).toMatch(/entidad=Portal$/);
  await page.goForward();
  await relations.getByRole('button', { name: /Login/ }).waitFor();
  await page.close();
});

it('whoever doesn’t wait for something new stays where they have gone meanwhile', async () => {
  const page = await openEntity(ana, 'Delta');
  let isAway = true;
  await page.route('**/upsert-knowledge', (route) => (isAway ? route.abort() : route.continue()));
  await page.getByRole('button', { name: 'Nuevo', exact: true }).click();
  const dialog = page.getByRole('dialog', { name: 'Nueva etiqueta' });
  await dialog.getByPlaceholder('Nombre de la etiqueta…').fill('Gamma');
  await page.keyboard.press('Enter');
  await dialog.getByRole('button', { name: 'Cerrar' }).first().click();
  const list = page.getByRole('complementary', { name: 'Atlas' });
  await list.getByRole('button', { name: 'Leo' }).click();
  isAway = false;
  await list.getByRole('button', { name: 'Gamma' }).waitFor();
  await ficha(page, 'Leo').waitFor();
  await page.close();
});

it('what moves to another project says so, and a name that something had before can be a new thing', async () => {
  const workspace_id = workspace;
  const plan = await call(home, 'create-document', { workspace_id, name: 'Plan' });
  const item = { workspace_id, tipo: 'documento', id: plan.id };
  await call(home, 'associate-item-entity', { ...item, entity_id: idOf('Login') });
  const page = await openEntity(ana, 'Login', 'Memoria');
  const row = page.getByText('Plan', { exact: true }).last();
  await row.click({ button: 'right' });
  await page.getByRole('menuitem', { name: 'Mover a…' }).click();
  await page.getByRole('option', { name: 'Acme' }).click();
  await page.getByText('«Plan» pasó de «Login» a «Acme».').waitFor();
  await row.waitFor({ state: 'detached' });
  await page.getByRole('button', { name: 'Deshacer' }).click();
  await row.waitFor();

  const id = idOf('Login');
  const renamed = { workspace_id, id, canonical_name: 'Ingreso' };
  await call(home, 'update-knowledge-entity', renamed, 'PATCH');
  await page.getByRole('heading', { name: 'Ingreso' }).waitFor();
  await page.getByRole('button', { name: 'Nuevo', exact: true }).click();
  await page.getByRole('textbox', { name: 'Nombre de la etiqueta…' }).fill('login');
  await page.getByText('¿Es «Ingreso» o una nueva?').waitFor();
  await page.getByRole('button', { name: 'Es una nueva' }).click();
  await page.getByRole('button', { name: 'Crear etiqueta' }).click();
  await page.getByRole('heading', { name: 'login', exact: true }).waitFor();
  await page.close();
});

it('whoever looks at an entity hears that a colleague deleted or merged it, and an old link says that it is gone', async () => {
  const workspace_id = workspace;
  const people = ['Rita', 'Tito'].map((canonical_name) => ({ canonical_name, type: 'person' }));
  const [rita, tito] = await call<{ id: number }[]>(home, 'upsert-knowledge', {
    workspace_id,
    entities: people,
  });
  const page = await openEntity(ana, 'Rita', 'Resumen');
  await page.getByRole('textbox', { name: /Descripción/ }).fill('Sabe de contratos.');
  await call(home, 'merge-knowledge-entities', {
    workspace_id,
    source_id: rita?.id,
    target_id: tito?.id,
  });
  await page.getByText('Alguien fusionó «Rita» con «Tito»').waitFor();
  await page.getByText('Sabe de contratos.').waitFor();
  await page.getByRole('button', { name: 'Abrir «Tito»' }).click();
  await page.getByRole('heading', { name: 'Tito', exact: true }).waitFor();
  await call(home, 'delete-knowledge-entity', { workspace_id, id: tito?.id }, 'DELETE');
  await page.getByText('Alguien eliminó «Tito»').waitFor();
  await page.goto(`${theStage.url}/workspace?tab=status&entidad=Tito`);
  await page.getByText('«Tito» ya no está en el Atlas.').waitFor();
  await page.close();
});
