import { readFile } from 'node:fs/promises';
import { strFromU8, unzipSync } from 'fflate';
import type { Page } from 'playwright-core';
import { beforeAll, expect, test } from 'vitest';
import { call } from './calls';
import { stage } from './harness';
import { confirmedAccount, signIn } from './people';

const place = stage();
let page: Page;
let workspace_id: string;

beforeAll(async () => {
  await confirmedAccount(place, 'ana@example.com', { terms: true });
  page = await signIn(await place.profile(), 'ana@example.com');
  workspace_id = (await call<{ id: string }>(page, 'create-workspace', { name: 'Estudio' })).id;
  const entities = [
    { canonical_name: 'Portal', type: 'project' },
    { canonical_name: 'Eva', type: 'person' },
  ];
  const made = await call<{ id: number; canonical_name: string }[]>(page, 'upsert-knowledge', {
    workspace_id,
    entities,
  });
  for (const { id: entity_id, canonical_name } of made) {
    const { id } = await call(page, 'create-meeting', {
      workspace_id,
      name: `Reunión de ${canonical_name}`,
      summary: 'Se **habló**',
      notes: '<p>Se <strong>acordó</strong></p>',
    });
    await call(page, 'associate-item-entity', { workspace_id, tipo: 'recap', id, entity_id });
  }
  await page.reload();
});

async function open(nombre: string) {
  // Until then nobody hears of it.
  await page.locator('#qv-main-content').waitFor();
  await page.evaluate(
    (detail) => window.dispatchEvent(new CustomEvent('qv:abrir-en-atlas', { detail })),
    { nombre },
  );
}
const pageOf = (name: string) => page.getByRole('article', { name, exact: true });
const tab = (name: string) => page.getByRole('tab', { name }).click();

test('nothing of the entity looked at before is shown or exported for the next one', async () => {
  await open('Eva');
  await pageOf('Eva').waitFor();
  await tab('Reuniones');
  await page.getByText('Reunión de Eva').waitFor();

  await page.route('**/get-entity-dossier**', async (route) => {
    await new Promise((resolve) => setTimeout(resolve, 1500));
    await route.continue();
  });
  await open('Portal');
  await pageOf('Portal').waitFor();
  expect(await page.getByText('Reunión de Eva').count()).toBe(0);
  const [archive] = await Promise.all([
    page.waitForEvent('download'),
    page.getByRole('button', { name: /\.zip/ }).click(),
  ]);
  await page.unroute('**/get-entity-dossier**');
  expect(archive.suggestedFilename()).toBe('Portal-export.zip');
  const files = unzipSync(await readFile(await archive.path()));
  const recaps = Object.keys(files).filter((name) => name.includes('Reunión'));
  expect(recaps).toEqual([expect.stringMatching(/^Portal\/recaps\/01-.*-Reunión de Portal\.md$/)]);
  expect(strFromU8(files[recaps[0] ?? ''] ?? new Uint8Array())).toContain(
    '## Resumen\n\nSe **acordó**\n',
  );
  await page.getByText('Reunión de Portal').waitFor();
});

test('what somebody does to the tasks of an entity is still so after a reload, and Enter opens one', async () => {
  await open('Portal');
  await tab('Tareas');
  const field = page.getByPlaceholder('Nueva tarea de Portal…');
  await field.fill('Pedir los accesos');
  await field.press('Enter');
  await field.fill('Publicar');
  await field.press('Enter');
  const row = (name: string) => pageOf('Portal').getByRole('button', { name, exact: true });
  await row('Publicar').waitFor();
  await pageOf('Portal').getByRole('button', { name: 'Marcar como hecho: Publicar' }).click();
  await page.getByRole('heading', { name: 'Hitos' }).waitFor();

  await row('Pedir los accesos').click({ button: 'right' });
  await page.getByRole('menuitemcheckbox', { name: 'En curso' }).click();
  await page.getByRole('button', { name: /WIP/ }).waitFor();
  await page.reload();
  await open('Portal');
  await tab('Tareas');
  await page.getByRole('button', { name: /WIP/ }).waitFor();
  await pageOf('Portal').getByRole('button', { name: 'Desmarcar: Publicar' }).waitFor();
  await row('Pedir los accesos').press('Enter');
  await page.getByRole('dialog', { name: 'Editar tarea' }).waitFor();
  // Back leads to the tab that it was opened from.
  await page.keyboard.press('Escape');
  await page.goBack();
  await row('Pedir los accesos').waitFor();
});

test('a task that a recap calls done says so once its project has been looked at', async () => {
  await call(page, 'create-task', { workspace_id, title: 'Renovar el dominio del portal' });
  const recap = { name: 'Semanal', user_notes: '<p>🏁 Ana renovó el dominio del portal</p>' };
  const { id } = await call(page, 'create-meeting', { workspace_id, ...recap });
  await call(page, 'extract-recap-actionables', { meeting_id: id });
  await page.reload();
  await open('Portal');
  await tab('Tareas');
  await pageOf('Portal').getByRole('button', { name: 'Parece hecha' }).click();
  await page.getByRole('navigation').getByText('Semanal').waitFor();
});
