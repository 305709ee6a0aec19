import type { Page } from 'playwright-core';
import { beforeAll, expect, it } from 'vitest';
import { sql } from '../server/database/sql';
import { addDays } from '../src/records/days';
import { textoPlano } from '../src/records/lines/noteText';
import { call, writeNote } from './calls';
import { type Profile, stage } from './harness';
import { signIn } from './people';
import { settleAna, untilSettled } from './workspaceScreen';

const theStage = stage();
const today = new Date().toISOString().slice(0, 10);

let workspace: string;
let ana: Profile;
let home: Page;

beforeAll(async () => {
  ({ workspace, ana, home } = await settleAna(theStage));
});

const dayOf = (page: Page, date = today) => page.locator(`article[data-date="${date}"]`);
const text = (page: Page, date = today) => dayOf(page, date).locator('.bn-editor');

const write = (content: string, date = today) =>
  writeNote(home, { workspace_id: workspace, date }, content);

async function openDays(person = ana): Promise<Page> {
  const page = await person.open(`/workspace?tab=dailynotes&ws=${workspace}`);
  await text(page).waitFor();
  return page;
}

/** The lines of the note as the server has them. */
const stored = async (date = today) => {
  const { db } = theStage.server.services;
  const note = await db.maybe<{ content: string }>(
    sql`select content from daily_notes where date = ${date}`,
  );
  return textoPlano(note?.content ?? '').split('\n');
};

async function writeBehind(page: Page, line: string, words: string) {
  await text(page).getByText(line).click();
  await page.keyboard.press('End');
  await page.keyboard.type(words, { delay: 20 });
}

it('the last words are kept, whether the page closes at once or there is no connection', async () => {
  await write('<p>Primera</p><p>Segunda</p>');
  const hasty = await openDays();
  await writeBehind(hasty, 'Primera', ' y última');
  await hasty.close();
  await expect.poll(() => stored()).toEqual(['Primera y última', 'Segunda']);

  const lost = await openDays();
  await ana.setOffline(true);
  await writeBehind(lost, 'Segunda', ' sin señal');
  await lost.close();
  await ana.setOffline(false);
  await write('<p>Primera y última</p><p>Segunda</p><p>Tercera</p>');
  const back = await openDays();
  await expect.poll(() => stored()).toEqual(['Primera y última', 'Segunda sin señal', 'Tercera']);
  await text(back).getByText('Tercera').waitFor();
  await back.close();
});

it('two who write in one note at once see each other, and every word stays once', async () => {
  await write('<p>Uno</p><p>Dos</p>');
  const [one, two] = await Promise.all([openDays(), openDays(await sameAccount())]);
  const words = Array.from({ length: 40 }, (_, index) => ` ${index}`).join('');
  await Promise.all([writeBehind(one, 'Uno', words), writeBehind(two, 'Dos', words)]);
  const lines = [`Uno${words}`, `Dos${words}`];
  await expect.poll(() => stored()).toEqual(lines);
  for (const page of [one, two]) {
    for (const line of lines) await text(page).getByText(line, { exact: true }).waitFor();
    await page.close();
  }
});

async function sameAccount() {
  const device = await theStage.profile();
  await (await signIn(device, 'ana@example.com')).close();
  return device;
}

it('what is typed in today while a colleague closes it waits until it is open again', async () => {
  await write('<p>Uno</p>');
  const page = await openDays();
  await writeBehind(page, 'Uno', ' dos');
  await expect.poll(() => stored()).toEqual(['Uno dos']);
  const { db } = theStage.server.services;
  const day = await db.one<{ id: number }>(
    sql`select id from daily_notes where date = ${today} and workspace_id = ${workspace}`,
  );
  const note = { workspace_id: workspace, daily_note_id: day.id, date: today };
  await call(home, 'close-day-note', { ...note, tasks: [] });
  await page.getByText('El día de hoy se cerró').waitFor();
  await page.keyboard.type(' tres', { delay: 20 });
  await text(page).getByText('Uno dos tres').waitFor();
  expect(await stored()).toEqual(['Uno dos']);
  await call(home, 'reopen-day-note', note);
  await expect.poll(() => stored()).toEqual(['Uno dos tres']);
  await page.close();
});

it('looking into a day writes nothing, and one of a hidden weekend opens alone', async () => {
  const saturday = addDays(today, -1 - new Date().getUTCDay() - 14);
  await write('<p>Asado en lo de Íñigo</p>', saturday);
  const page = await openDays();
  await untilSettled(page, () => page.reload());
  const asked: string[] = [];
  page.on('request', (request) => {
    const [, name] = /\/v1\/([^?]*)/.exec(request.url()) ?? [];
    if (name) asked.push(name);
  });
  await text(page).click();
  await page.getByRole('heading', { name: 'Agenda' }).click();

  await page.getByRole('button', { name: 'Buscar en todos los días' }).click();
  await page.keyboard.type('inigo');
  await page.getByRole('dialog').getByRole('button', { name: 'Asado' }).click();
  await text(page, saturday).getByText('Asado').waitFor();
  const opened = asked.length;
  await page.waitForTimeout(3_000);
  expect(asked.slice(opened)).toEqual([]);
  expect(asked).not.toContain('write-daily-note');
  await page.getByRole('button', { name: 'Salir del modo foco' }).click();
  await dayOf(page).getByRole('button', { name: 'Ver sólo este día' }).click();
  await dayOf(page, addDays(today, -1)).waitFor({ state: 'hidden' });
  await page.getByRole('navigation').getByRole('button', { name: 'Daily' }).click();
  await page.getByRole('heading', { name: 'Agenda' }).waitFor();
  await page.close();
});
