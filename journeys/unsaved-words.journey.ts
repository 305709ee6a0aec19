import type { Page, Route } from 'playwright-core';
import { beforeEach, expect, it } from 'vitest';
import { sql } from '../server/database/sql';
import { textoPlano } from '../src/records/lines/noteText';
import { call } from './calls';
import { type Profile, stage } from './harness';
import { confirmedAccount, PASSWORD, signIn } from './people';
import { speechModel } from './speech';
import { makeWorkspace } from './workspaceScreen';

const theStage = stage();
await speechModel(theStage);
const today = new Date().toISOString().slice(0, 10);

let people = 0;
let email: string;
let workspace: string;
let ana: Profile;

beforeEach(async () => {
  email = `ana${++people}@example.com`;
  await confirmedAccount(theStage, email, { terms: true });
  workspace = await makeWorkspace(theStage, email, 'Norte');
  ana = await theStage.profile();
  const page = await signIn(ana, email);
  const content = '<p>Primera</p><p>Segunda</p>';
  await call(page, 'write-daily-note', { workspace_id: workspace, date: today, content });
  await page.close();
});

const text = (page: Page) => page.locator(`article[data-date="${today}"] .bn-editor`);

async function openDay(): Promise<Page> {
  const page = await ana.open(`/workspace?tab=dailynotes&ws=${workspace}`);
  await text(page).getByText('Primera').waitFor();
  return page;
}

async function writeBehind(page: Page, line: string, words: string) {
  await text(page).getByText(line).click();
  await page.keyboard.press('End');
  await page.keyboard.type(words, { delay: 20 });
}

const stored = async () => {
  const note = await theStage.server.services.db.one<{ content: string }>(
    sql`select content from daily_notes where workspace_id = ${workspace}`,
  );
  return textoPlano(note.content).split('\n');
};

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

async function signInAgain(page: Page) {
  await page.getByRole('heading', { name: 'Iniciar sesión' }).waitFor();
  await page.getByLabel('Email').fill(email);
  await page.getByLabel('Contraseña', { exact: true }).fill(PASSWORD);
  await page.keyboard.press('Enter');
}

const endSessions = () =>
  theStage.server.services.db.run(sql`
    update sessions set revoked_at = now() from users
    where users.id = user_id and email = ${email}`);

it('two tabs that close without a connection leave the words of both', async () => {
  const tabs = [await openDay(), await openDay()];
  await ana.setOffline(true);
  for (const [index, line] of ['Primera', 'Segunda'].entries()) {
    await writeBehind(tabs[index] as Page, line, ' sin señal');
  }
  for (const tab of tabs) await tab.close();
  await ana.setOffline(false);
  const back = await openDay();
  await expect.poll(stored).toEqual(['Primera sin señal', 'Segunda sin señal']);
  await text(back).getByText('Segunda sin señal').waitFor();
});

it('a session that was ended elsewhere leads to the sign-in, and every word is there afterwards', async () => {
  const page = await openDay();
  // Any request of the page leads to the sign-in, and what is typed from then on would go there.
  let typing: Promise<void>;
  const endAfterTyping = async (route: Route) => {
    await typing;
    await endSessions();
    await route.continue();
  };
  await page.route('**/write-daily-note', endAfterTyping, { times: 1 });
  typing = writeBehind(page, 'Primera', ' y más');
  await signInAgain(page);
  await text(page).getByText('Primera y más').waitFor();
  await expect.poll(stored).toEqual(['Primera y más', 'Segunda']);

  await page.goto(`${theStage.url}/workspace?tab=tasks&ws=${workspace}`);
  const open = () => button(page, 'Nueva tarea').first().click();
  await open();
  const title = page.getByPlaceholder('Título de la tarea…');
  await title.fill('Llamar a Carla');
  await endSessions();
  await page.evaluate(() => window.dispatchEvent(new Event('focus')));
  await ana.open('/workspace').then((other) => other.close());
  await signInAgain(page);
  await open();
  await expect.poll(() => title.inputValue()).toBe('Llamar a Carla');
  // A slip beside the dialog loses nothing; whoever cancels means it.
  await page.mouse.click(5, 5);
  await button(page, 'Cancelar').click();
  await open();
  expect(await title.inputValue()).toBe('');
});

it('whoever signs out without a connection is asked first where words would go', async () => {
  const page = await openDay();
  await ana.setOffline(true);
  await writeBehind(page, 'Primera', ' sin señal');
  const questions: string[] = [];
  page.once('dialog', (dialog) => {
    questions.push(dialog.message());
    void dialog.dismiss();
  });
  await button(page, 'Ana').click();
  await button(page, 'Cerrar Sesión').click();
  await expect.poll(() => questions.join()).toContain('todavía no se guardó');
  await ana.setOffline(false);
  await expect.poll(stored).toEqual(['Primera sin señal', 'Segunda']);
  await button(page, 'Ana').click();
  await button(page, 'Cerrar Sesión').click();
  await page.getByRole('heading', { name: 'Iniciar sesión' }).waitFor();
  expect(questions).toHaveLength(1);
});

it('a comment that was not sent is there again after the page was loaded anew', async () => {
  const page = await ana.open('/workspace');
  await call(page, 'create-task', { workspace_id: workspace, title: 'Llamar a Carla' });
  await page.goto(`${theStage.url}/workspace?tab=tasks&ws=${workspace}`);
  const comment = page.getByLabel('Escribí un comentario…');
  const open = async () => {
    await page.getByText('Llamar a Carla').first().click({ button: 'right' });
    await page.getByRole('menuitem', { name: 'Editar' }).click();
  };
  await open();
  await comment.fill('Mejor el lunes');
  await page.reload();
  await open();
  await expect.poll(() => comment.inputValue()).toBe('Mejor el lunes');
  await comment.press('Enter');
  await page.getByRole('dialog').getByRole('listitem').getByText('Mejor el lunes').waitFor();
  await page.reload();
  await open();
  await page.getByRole('dialog').getByRole('listitem').getByText('Mejor el lunes').waitFor();
  expect(await comment.inputValue()).toBe('');
});

it('what is written in a form waits there, whatever takes the page, and Escape asks before it goes', async () => {
  const page = await ana.open(`/workspace?tab=calendar&ws=${workspace}`);
  const dialog = page.getByRole('dialog');
  const report = async () => {
    await button(page, 'Ana').click();
    await button(page, 'Reportar un bug').click();
    return dialog.getByLabel('Contalo con tus palabras');
  };
  const words = await report();
  await words.fill('Cada mañana');
  await page.reload();
  await report();
  await expect.poll(() => words.inputValue()).toBe('Cada mañana');
  await words.click();
  await page.keyboard.press('Escape');
  await page.keyboard.press('Escape');
  await button(page, 'Seguir escribiendo').click();
  expect(await words.inputValue()).toBe('Cada mañana');
  await page.keyboard.press('Escape');
  await button(page, 'Descartarlo').click();
  await report();
  expect(await words.inputValue()).toBe('');
  await page.keyboard.press('Escape');

  const description = dialog.getByLabel('Descripción');
  const event = async () => {
    await page
      .getByRole('button', { name: /^Nuevo evento: / })
      .first()
      .press('Enter');
    await dialog.getByRole('button', { name: 'Más opciones' }).click();
  };
  await button(page, 'Tasks').click();
  await button(page, 'Calendar').click();
  await event();
  await description.fill('Traer los números');
  await page.goBack();
  await dialog.waitFor({ state: 'hidden' });
  await page.goForward();
  await event();
  await expect.poll(() => description.inputValue()).toBe('Traer los números');
  await page.keyboard.press('Escape');
  await page.keyboard.press('Escape');

  const notes = async () => {
    await page.getByRole('button', { name: 'Grabar' }).first().click();
    await dialog.getByRole('tab', { name: 'Notas' }).click();
    return dialog.locator('.bn-editor');
  };
  await (await notes()).click();
  await page.keyboard.type('Preguntar por el plazo');
  await dialog.getByRole('button', { name: 'Cerrar' }).click();
  await (await notes()).getByText('Preguntar por el plazo').waitFor();
  await page.reload();
  await (await notes()).getByText('Preguntar por el plazo').waitFor();
});

it('what is done without a connection is done once, though the tab closes before that is back', async () => {
  const page = await ana.open('/workspace');
  for (const title of ['Regar', 'Barrer']) {
    await call(page, 'create-task', { workspace_id: workspace, title });
  }
  await page.goto(`${theStage.url}/workspace?tab=tasks&ws=${workspace}`);
  const row = (title: string) => page.locator('[data-task-id]').filter({ hasText: title });
  await row('Regar').getByText('Regar').click({ button: 'right' });
  await page.getByRole('menuitem', { name: 'Editar' }).click();
  const comment = page.getByLabel('Escribí un comentario…');
  await comment.fill('Mejor el lunes');
  await ana.setOffline(true);
  await comment.press('Enter');
  await page.getByRole('dialog').getByText('Mejor el lunes').waitFor();
  await page.keyboard.press('Escape');
  await page.keyboard.press('Escape');
  for (const title of ['Regar las plantas', 'Regar todas las plantas']) {
    await row('Regar')
      .getByText(/^Regar/)
      .dblclick();
    await page.keyboard.type(title);
    await page.keyboard.press('Enter');
  }
  await row('Barrer').getByRole('button', { name: 'Marcar como hecho' }).click();
  await row('Barrer').waitFor({ state: 'hidden' });
  await page.close();
  await ana.setOffline(false);

  const back = await ana.open(`/workspace?tab=tasks&ws=${workspace}`);
  await back.getByText('Regar todas las plantas').waitFor();
  const { db } = theStage.server.services;
  const tasks = () =>
    db.many(sql`
      select title, status, (select count(*)::int from task_comments where task_id = tasks.id) as said
      from tasks where workspace_id = ${workspace} order by id`);
  await expect.poll(tasks).toEqual([
    { title: 'Regar todas las plantas', status: 'pending', said: 1 },
    { title: 'Barrer', status: 'completed', said: 0 },
  ]);

  // Nor does it wait for a new page where another one was open all the while.
  const other = await ana.open(`/workspace?tab=tasks&ws=${workspace}`);
  const watering = other.locator('[data-task-id]').filter({ hasText: 'Regar' });
  await watering.waitFor();
  await ana.setOffline(true);
  await watering.getByRole('button', { name: 'Marcar como hecho' }).click();
  await watering.waitFor({ state: 'hidden' });
  await other.close();
  // The browser takes a moment to tell the others that it is gone.
  await back.waitForTimeout(1_000);
  await ana.setOffline(false);
  await expect.poll(tasks).toMatchObject([{ status: 'completed' }, { status: 'completed' }]);
});

it('a title that is being typed is saved where the page is loaded anew or closed', async () => {
  const page = await ana.open('/workspace');
  const inWorkspace = { workspace_id: workspace, name: 'Viejo', title: 'Viejo' };
  const { db } = theStage.server.services;
  const recap = await call(page, 'create-meeting', inWorkspace);
  const canvas = await call(page, 'create-canvas', inWorkspace);
  const clip = await db.one<{ id: number }>(sql`
    insert into web_clips (workspace_id, title, url) values (${workspace}, 'Viejo', 'https://a.example')
    returning id`);
  await call(page, 'create-task', inWorkspace);
  const places = [
    `transcriber&recap=${recap.id}`,
    `canvas&canvas=${canvas.id}`,
    `clips&clip=${clip.id}`,
  ];
  for (const place of places) {
    await page.goto(`${theStage.url}/workspace?ws=${workspace}&tab=${place}`);
    await page.getByRole('heading', { name: 'Viejo' }).getByRole('button').click();
    await page.keyboard.type('Nuevo');
    await page.reload();
  }
  await page.goto(`${theStage.url}/workspace?ws=${workspace}&tab=tasks`);
  await page.getByText('Viejo', { exact: true }).dblclick();
  await ana.setOffline(true);
  await page.keyboard.type('Nuevo');
  await page.close();
  await ana.setOffline(false);
  await ana.open('/workspace');
  const titles = () =>
    db.many(sql`
      select name as title from meetings where workspace_id = ${workspace}
      union all select name from canvases where workspace_id = ${workspace}
      union all select title from web_clips where workspace_id = ${workspace}
      union all select title from tasks where workspace_id = ${workspace}`);
  await expect.poll(titles).toEqual(Array(4).fill({ title: 'Nuevo' }));
});
