import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { sql } from '../server/database/sql';
import { stage } from './harness';
import { signedIn } from './recorder';
import { babbleFile, speechModel } from './speech';

const story = stage({}, { hears: await babbleFile() });
const model = await speechModel(story);

declare global {
  interface Window {
    heardWith: MediaStreamTrack[];
  }
}

/** How many microphones the page holds. */
const open = (page: Page) =>
  page.evaluate(() => window.heardWith.filter((track) => track.readyState === 'live').length);

it('what somebody says becomes a task, a line of the day or a document', async () => {
  const page = await signedIn(story, 'ana@example.com');
  await page.evaluate(() => {
    const { mediaDevices } = navigator;
    const listen = mediaDevices.getUserMedia.bind(mediaDevices);
    window.heardWith = [];
    mediaDevices.getUserMedia = async (constraints) => {
      const stream = await listen(constraints);
      window.heardWith.push(...stream.getTracks());
      return stream;
    };
  });
  const bar = page.getByRole('dialog', { name: 'Decile a Quorvanelle' });
  const field = bar.getByRole('textbox');
  const dictate = async (words: string) => {
    model.says(words);
    await page.getByRole('button', { name: 'Decile a Quorvanelle' }).click();
    await bar.getByText('Te escucho…').waitFor();
    await expect.poll(() => open(page)).toBe(1);
    await page.waitForTimeout(1500);
    await bar.getByRole('button', { name: 'Listo' }).click();
    await expect.poll(() => field.inputValue()).toBe(words);
    expect(await open(page)).toBe(0);
  };

  await dictate('Llamar al contador');
  await field.press('End');
  await page.keyboard.type(' mañana');
  await bar.getByRole('button', { name: 'Nueva tarea' }).click();
  await page.locator('[data-task-id]').getByText('Llamar al contador mañana').waitFor();
  await bar.waitFor({ state: 'detached' });

  await dictate('Hoy vino Ana');
  await bar.getByRole('button', { name: 'Línea en la nota de hoy' }).click();
  await page.getByRole('main').getByText('Hoy vino Ana').waitFor();

  await dictate(
    'Una idea para la fiesta. Con globos, con música y con la torta que hizo Beto el año pasado, que no alcanzó.',
  );
  await bar.getByRole('button', { name: 'Nuevo documento' }).click();
  await page.getByRole('main').getByText('Con globos, con música').first().waitFor();
  const { db } = story.server.services;
  expect(await db.one(sql`select name from documents`)).toEqual({
    name: 'Una idea para la fiesta',
  });

  // Who changes their mind leaves no microphone behind.
  await page.getByRole('button', { name: 'Decile a Quorvanelle' }).click();
  await expect.poll(() => open(page)).toBe(1);
  await page.keyboard.press('Escape');
  await bar.waitFor({ state: 'detached' });
  expect(await open(page)).toBe(0);
});

it('with a model, what was asked for is planned, and made once the person agrees', async () => {
  await story.restart({ speechUrl: model.url, aiUrl: model.url });
  const page = await signedIn(story, 'beto@example.com');
  await page.getByRole('button', { name: 'Decile a Quorvanelle' }).click();
  const bar = page.getByRole('dialog', { name: 'Decile a Quorvanelle' });
  const ask = async (text: string) => {
    await bar.getByRole('button', { name: 'Pedírselo a Quorvanelle' }).waitFor();
    await bar.getByRole('textbox').fill(text);
    await page.keyboard.press('Enter');
  };
  const plan = [
    { tipo: 'tarea', texto: 'Llamar al contador', fecha: '2030-03-04' },
    { tipo: 'documento', texto: 'Temas de la reunión', detalle: '- Presupuesto' },
  ];
  model.says(JSON.stringify(plan));
  await ask('Llamar al contador y armar los temas');
  await bar.getByText('Llamar al contador', { exact: true }).waitFor();
  const { db } = story.server.services;
  const tasks = () => db.many(sql`select title from tasks where title = 'Llamar al contador'`);
  expect(await tasks()).toEqual([]);
  await bar.getByRole('button', { name: 'Hacerlo' }).click();
  await bar.getByRole('button', { name: 'Temas de la reunión' }).click();
  await page.getByRole('main').getByText('Presupuesto').waitFor();
  expect(await tasks()).toHaveLength(1);

  // A question has nothing to plan.
  model.says(({ text }) => (text.includes('JSON') ? '[]' : 'Hablaron del **techo**.'));
  await page.getByRole('button', { name: 'Decile a Quorvanelle' }).click();
  await ask('¿De qué hablaron?');
  await bar.getByText('Hablaron del techo.').waitFor();
});
