import { beforeAll, expect, test } from 'vitest';
import { call } from './calls';
import { type Profile, stage } from './harness';
import { signIn } from './people';
import { makeTwoColleagues } from './workspaceScreen';

const theStage = stage();
let workspace: string;
let ana: Profile;

beforeAll(async () => {
  workspace = await makeTwoColleagues(theStage);
  ana = await theStage.profile();
  await signIn(ana, 'ana@example.com');
}, 60_000);

/** Her device at another time. It has a session of its own: one that two devices renew counts as stolen. */
async function anaAt(time: string): Promise<Profile> {
  const device = await theStage.profile();
  await (await signIn(device, 'ana@example.com')).close();
  await device.clock.install({ time: new Date(time) });
  return device;
}

test('a week is planned, and what the calendar refused stays proposed', async () => {
  const page = await ana.open(`/workspace?tab=calendar&date=2027-03-08&ws=${workspace}`);
  const titles = ['Escribir la propuesta', 'Revisar el contrato', 'Llamar a Acme'];
  for (const title of titles) await call(page, 'create-task', { workspace_id: workspace, title });

  await page.getByRole('button', { name: 'Planificador' }).click();
  await page.getByRole('button', { name: 'Empezar a planificar' }).click();
  for (const title of titles) {
    await page.getByRole('button', { name: `${title}: Impacto — Proyectos que mueven` }).click();
  }
  // Nothing of the next step is where the second Enter would press it.
  await page.getByRole('button', { name: 'Seguir (3)' }).press('Enter');
  await page.getByText('Paso 2 · Ubicar').waitFor();
  await page.keyboard.press('Enter');
  await page.getByRole('button', { name: 'Acomodar la semana' }).click();
  const proposed = page.getByTitle(/\(propuesta\)$/);
  await expect.poll(() => proposed.count()).toBe(3);

  // By hand to another day.
  const monday = page.locator('[data-dia="2027-03-08"]');
  const friday = page.locator('[data-dia="2027-03-12"]');
  await monday.getByTitle(/\(propuesta\)$/).dragTo(friday.locator('[data-hora="11"]'), {
    targetPosition: { x: 20, y: 2 },
  });
  const moved = friday.getByTitle(/11:00–12:00 \(propuesta\)$/);
  await moved.waitFor();

  let asked = 0;
  await page.route('**/create-event', (route) => {
    asked += 1;
    return asked === 2 ? route.fulfill({ status: 400, body: '{"error":"No"}' }) : route.continue();
  });
  await page.getByRole('button', { name: 'Aceptar (3)' }).click();
  await page.getByText('Semana planificada: 2 bloques en el calendario').waitFor();
  expect(await proposed.count()).toBe(1);
  await page.getByRole('button', { name: 'Aceptar (1)' }).click();
  await page.getByRole('button', { name: 'Semana siguiente' }).click({ trial: true });
  const events = await call<{ title: string }[]>(
    page,
    'get-events',
    { workspace_id: workspace, from: '2027-03-01', to: '2027-03-31' },
    'GET',
  );
  expect(events.map(({ title }) => title).sort()).toEqual([...titles].sort());
});

test('a planned task keeps its deadline, and comes back when its block went by', async () => {
  const person = await anaAt('2027-04-05T08:00:00Z');
  const page = await person.open(`/workspace?tab=calendar&date=2027-04-05&ws=${workspace}`);
  const task = { workspace_id: workspace, title: 'Revisar el acta', due_date: '2027-04-08' };
  await call(page, 'create-task', task);

  const offered = page.getByRole('button', { name: /^Revisar el acta: Impacto/ });
  await page.getByRole('button', { name: 'Planificador' }).click();
  await offered.click();
  await page.getByRole('button', { name: 'Seguir (1)' }).click();
  await page.getByRole('button', { name: 'Acomodar la semana' }).click();
  await page.getByRole('button', { name: 'Aceptar (1)' }).click();
  await page.getByText('Semana planificada: 1 bloque en el calendario').waitFor();
  const monday = page.locator('[data-dia="2027-04-05"]');
  await monday.getByText('Revisar el acta').first().waitFor();

  // The next morning nothing has been done.
  await person.clock.fastForward('24:00:00');
  const thursday = page.getByRole('group', { name: 'Jueves, 8 de abril' }).first();
  await thursday.getByRole('button', { name: 'Revisar el acta' }).waitFor();
  await page.getByRole('button', { name: 'Planificador' }).click();
  await offered.waitFor();
});

test('what leaves the week that is planned on a Friday waits for the one after it', async () => {
  const person = await anaAt('2027-05-07T10:00:00Z');
  const page = await person.open(`/workspace?tab=calendar&date=2027-05-10&ws=${workspace}`);
  for (const title of ['Balance', 'Oferta']) {
    await call(page, 'create-task', { workspace_id: workspace, title });
  }
  await page.getByRole('button', { name: 'Planificador' }).click();
  await page.getByRole('button', { name: /^Balance: Crítico/ }).click();
  await page.getByRole('button', { name: /^Oferta: Crítico: completo/ }).click();
  await page.getByRole('dialog', { name: 'Crítico' }).getByText('Balance').click();
  await page.getByRole('button', { name: 'No esta semana' }).click();
  await page.getByText('vuelve el lun, 17 may').waitFor();
});

test.each([
  ['on a Saturday, with an earlier week on the screen', '2027-05-15T10:00', '05-05', 'Informe'],
  ['on a Friday evening', '2027-05-14T19:00', '05-14', 'Encuesta'],
])('%s the next days of work are planned', async (_, now, shown, title) => {
  const person = await anaAt(`${now}Z`);
  const page = await person.open(`/workspace?tab=calendar&date=2027-${shown}&ws=${workspace}`);
  await call(page, 'create-task', { workspace_id: workspace, title });
  await page.getByRole('button', { name: 'Planificador' }).click();
  await page.getByRole('button', { name: `${title}: Impacto` }).click();
  await page.getByRole('button', { name: 'Seguir (1)' }).click();
  await page.getByRole('button', { name: 'Acomodar la semana' }).click();
  await page
    .locator('[data-dia="2027-05-17"]')
    .getByTitle(new RegExp(`^${title}.*\\(propuesta\\)$`))
    .waitFor();
});
