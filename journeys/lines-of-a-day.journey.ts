import { expect, it } from 'vitest';
import { sql } from '../server/database/sql';
import { addDays, isoDay } from '../src/records/days';
import { call } from './calls';
import { stage } from './harness';
import { confirmedAccount, signIn } from './people';
import { makeWorkspace, shows } from './workspaceScreen';

const theStage = stage();
const EMAIL = 'ana@example.com';

it('what is written in a day becomes tasks when it is closed, as its lines stand by then', async () => {
  await confirmedAccount(theStage, EMAIL, { terms: true });
  const workspace_id = await makeWorkspace(theStage, EMAIL, 'Norte');
  const page = await signIn(await theStage.profile(), EMAIL);
  const tasks = () =>
    theStage.server.services.db.many(sql`select title, status from tasks order by title`);
  const past = { date: addDays(isoDay(), -1), content: '<p>Mandar la factura</p>' };
  await call(page, 'write-daily-note', { workspace_id, ...past });
  await theStage.server.services.db.run(
    sql`update daily_notes set updated_at = now() - interval '1 hour'`,
  );

  await page.goto(`${theStage.url}/workspace?tab=dailynotes&ws=${workspace_id}`);
  await shows(page, 'Norte');
  // Nobody closed yesterday: it closes by itself.
  await expect.poll(tasks).toEqual([{ title: 'Mandar la factura', status: 'pending' }]);

  const today = page.getByRole('article').first();
  const text = today.locator('.bn-editor');
  await text.click();
  for (const line of ['Llamar al contador', 'Pagar la luz', 'Comprar entradas']) {
    await page.keyboard.type(line);
    await page.keyboard.press('Enter');
  }
  const mark = (name: string) => text.locator('.intel-badge').getByText(name, { exact: true });
  const act = async (line: string, action: string) => {
    await mark(line).click();
    await page.getByText('Provisoria: es tarea al cerrar el día').waitFor();
    await page.getByRole('menu').getByText(action, { exact: true }).click();
  };
  await mark('T3').waitFor();
  await act('T2', 'Hecha');
  await act('T3', 'Descartar');
  const panel = page.getByRole('complementary', { name: 'Inteligencia' });
  await panel.getByRole('button', { name: 'Desmarcar' }).waitFor();

  await panel.getByRole('button', { name: 'Cerrar día' }).click();
  const review = page.getByRole('dialog');
  await review.getByText('2 items seleccionados').waitFor();
  // What was corrected in it outlives a press beside it.
  for (const count of ['1 item ', '2 items ']) {
    await review.getByRole('checkbox').first().click();
    await page.mouse.click(5, 5);
    await review.getByText(`${count}seleccionado`).waitFor();
  }
  await review.getByRole('button', { name: 'Cerrar día' }).click();
  await today.getByText('✓ CERRADO').waitFor();
  expect(await tasks()).toEqual([
    { title: 'Llamar al contador', status: 'pending' },
    { title: 'Mandar la factura', status: 'pending' },
    { title: 'Pagar la luz', status: 'completed' },
  ]);

  await panel.getByRole('button', { name: 'Reabrir día' }).click();
  await page.getByRole('button', { name: 'Sí, reabrir' }).click();
  await today.getByText('✓ CERRADO').waitFor({ state: 'hidden' });
  expect(await tasks()).toEqual([{ title: 'Mandar la factura', status: 'pending' }]);
  await mark('T1').click();
  await page.getByText('Provisoria: es tarea al cerrar el día').waitFor();

  await page.getByRole('menuitem', { name: 'Ver en Tareas' }).click();
  const listed = page.locator('[data-task-id^="ghost-"]', { hasText: 'Llamar al contador' });
  const isLit = () =>
    listed.evaluate((row) => row.getAnimations().some((one) => !(one instanceof CSSTransition)));
  await expect.poll(isLit).toBe(true);
});

it('whoever only reads a day looks at its lines, and changes none', async () => {
  await confirmedAccount(theStage, 'vera@example.com', { terms: true });
  const { id } = await theStage.server.services.db.one<{ id: string }>(sql`
    insert into workspace_members (workspace_id, user_id, role)
    select workspaces.id, users.id, 'viewer' from workspaces, users
    where name = 'Norte' and email = 'vera@example.com' returning workspace_id as id`);
  const page = await signIn(await theStage.profile(), 'vera@example.com');
  await page.goto(`${theStage.url}/workspace?tab=dailynotes&ws=${id}`);
  await page.locator('.intel-badge').getByText('T1', { exact: true }).click();
  await page.getByText('Provisoria: es tarea al cerrar el día').waitFor();
  const offered = page.getByRole('menu').locator('[role^=menuitem]');
  expect(await offered.allTextContents()).toEqual(['Ver en Tareas']);
});

it('a line that is given to somebody else among the tasks is theirs once its day is closed', async () => {
  const email = 'eva@example.com';
  await confirmedAccount(theStage, email, { terms: true });
  const workspace_id = await makeWorkspace(theStage, email, 'Sur');
  const page = await signIn(await theStage.profile(), email);
  const entities = ['Tomás', 'Rita'].map((canonical_name) => ({ canonical_name, type: 'person' }));
  await call(page, 'upsert-knowledge', { workspace_id, entities });
  const content = '<p>Tomás tiene que mandar la factura</p>';
  await call(page, 'write-daily-note', { workspace_id, date: isoDay(), content });

  await page.goto(`${theStage.url}/workspace?tab=tasks&ws=${workspace_id}`);
  const line = page.locator('[data-task-id^="ghost-"]');
  await line.getByText('Tomás', { exact: true }).waitFor();
  await line.click({ button: 'right' });
  await page.getByRole('menuitem', { name: 'Persona…' }).click();
  await page.getByRole('option', { name: 'Rita' }).click();
  await line.getByText('Rita', { exact: true }).waitFor();

  await page.goto(`${theStage.url}/workspace?tab=dailynotes&ws=${workspace_id}`);
  await page.getByRole('complementary').getByRole('button', { name: 'Cerrar día' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Cerrar día' }).click();
  const inCharge = () =>
    theStage.server.services.db.many(sql`
      select owner, canonical_name as name from tasks
      left join knowledge_entities on knowledge_entities.id = assignee_entity_id
      where tasks.workspace_id = ${workspace_id}`);
  await expect.poll(inCharge).toEqual([{ owner: 'otro', name: 'Rita' }]);
});
