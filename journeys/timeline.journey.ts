import type { Locator, Page } from 'playwright-core';
import { beforeAll, expect, it } from 'vitest';
import { sql } from '../server/database/sql';
import { addDays, isoDay } from '../src/records/days';
import { call } from './calls';
import { stage } from './harness';
import { confirmedAccount, signIn } from './people';
import { makeWorkspace } from './workspaceScreen';

const theStage = stage();
const EMAIL = 'ana@example.com';

let page: Page;
let workspace_id: string;
let entities: Record<string, { id: number; name: string }>;

beforeAll(async () => {
  await confirmedAccount(theStage, EMAIL, { terms: true });
  workspace_id = await makeWorkspace(theStage, EMAIL, 'Norte');
  page = await signIn(await theStage.profile(), EMAIL);
  const named = { Ana: 'person', Beto: 'person', Portal: 'project', Tienda: 'project' };
  const made = await call<{ id: number; canonical_name: string }[]>(page, 'upsert-knowledge', {
    workspace_id,
    entities: Object.entries(named).map(([canonical_name, type]) => ({ canonical_name, type })),
  });
  entities = Object.fromEntries(
    made.map(({ id, canonical_name: name }) => [name, { id, name }] as const),
  );
});

const make = async (title: string, project: string, person: string, dates: object = {}) => {
  const { id } = await call(page, 'create-task', {
    workspace_id,
    title,
    related_entities: { projects: [entities[project]], people: [entities[person]] },
  });
  const assignee_entity_id = entities[person]?.id;
  await call(page, 'update-task', { task_id: id, assignee_entity_id, ...dates });
  return id;
};

const stored = (id: number) =>
  theStage.server.services.db.one<Record<string, string | number | null>>(
    sql`select start_date::text, end_date::text, due_date::text, assignee_entity_id from tasks where id = ${id}`,
  );

async function openTimeline() {
  await page.goto(`${theStage.url}/workspace?tab=tasks&ws=${workspace_id}`);
  await page.getByTitle('Cómo se organizan las tareas').click();
  await page.getByRole('button', { name: 'Gantt Por proyecto' }).click();
}

const line = (title: string) => page.locator('[data-task-id]').filter({ hasText: title });
const group = (column: string, name: string) =>
  page.locator(`[data-fila="grupo"][data-col="${entities[column]?.id}"]`, { hasText: name });
const header = (column: string) =>
  page.locator(`[data-fila="col"][data-col="${entities[column]?.id}"]`);
const hint = () => page.getByText('Escape cancela').locator('..');

/** Presses in the middle of something and goes to a place, without letting go. */
async function drag(
  what: Locator,
  to: (from: { x: number; y: number }) => { x: number; y: number },
) {
  const box = await what.boundingBox();
  if (!box) throw new Error('It is not drawn');
  const from = { x: box.x + box.width / 2, y: box.y + box.height / 2 };
  const { x, y } = to(from);
  await page.mouse.move(from.x, from.y);
  await page.mouse.down();
  await page.mouse.move(x, y, { steps: 6 });
}

it('a bar stays under the pointer while the days move, and is stored as it was shown', async () => {
  const dates = { start_date: isoDay(), end_date: addDays(isoDay(), 4) };
  const id = await make('Imprimir', 'Portal', 'Ana', dates);
  await openTimeline();
  const bar = line('Imprimir').locator('button[data-estado]');
  const lanes = await header('Portal').locator('> :last-child').boundingBox();
  const names = await header('Portal').locator('> :first-child').boundingBox();
  if (!lanes || !names) throw new Error('There is no timeline');

  // What Escape ends is no click when it is let go: nothing opens in the way of the next drag.
  const aside = ({ x, y }: { x: number; y: number }) => ({ x: x + 40, y });
  await drag(bar, aside);
  await page.keyboard.press('Escape');
  await page.mouse.up();
  await drag(bar, aside);
  await hint().waitFor();
  await page.keyboard.press('Escape');
  await page.mouse.up();

  // Held at the edge, the lanes scroll and grow on the left.
  const edge = names.x + names.width + 12;
  await drag(bar, ({ y }) => ({ x: edge, y }));
  const width = () => header('Portal').evaluate((row) => row.scrollWidth);
  const before = await width();
  await expect.poll(width).toBeGreaterThan(before + 700);
  // Out of reach of the edge they rest; a wheel moves them too.
  await page.mouse.move(edge + 300, 400);
  await page.mouse.wheel(-150, 0);
  await expect
    .poll(async () => Math.abs(((await bar.boundingBox())?.x ?? 0) + 27 - edge - 300))
    .toBeLessThan(12);

  const shown = await hint().textContent();
  await page.mouse.up();
  await expect.poll(async () => (await stored(id)).start_date).not.toBe(dates.start_date);
  const { start_date, end_date, due_date } = await stored(id);
  expect([due_date, addDays(String(start_date), 4)]).toEqual([end_date, end_date]);
  await page.reload();
  await expect.poll(() => bar.getAttribute('title')).toContain(shown?.split('·')[0]?.trim());
});

it('a task moves to another project with whoever has it in charge, or to somebody else', async () => {
  const id = await make('Cotizar', 'Portal', 'Ana');
  await make('Vender', 'Tienda', 'Beto');
  await openTimeline();
  const title = () => line('Cotizar').getByRole('button', { name: 'Cotizar', exact: true });
  const over = async (target: Locator) => {
    const box = await target.locator('> :first-child').boundingBox();
    return () => ({ x: (box?.x ?? 0) + 90, y: (box?.y ?? 0) + 12 });
  };

  await drag(title(), await over(header('Tienda')));
  const changes: string[] = [];
  page.on('request', (request) => {
    if (request.url().includes('/update-task')) changes.push(request.url());
  });
  await page.keyboard.press('Escape');
  await page.mouse.up();
  await drag(title(), await over(header('Tienda')));
  await page.getByText('Soltá para moverla acá').waitFor();
  expect(changes).toEqual([]);
  await page.mouse.up();
  await group('Tienda', 'Ana').waitFor();
  expect((await stored(id)).assignee_entity_id).toBe(entities.Ana?.id);

  await drag(title(), await over(group('Tienda', 'Beto')));
  await page.mouse.up();
  await expect.poll(async () => (await stored(id)).assignee_entity_id).toBe(entities.Beto?.id);
  await page.reload();
  await group('Tienda', 'Beto').getByText('2').waitFor();
  expect(await group('Tienda', 'Ana').count()).toBe(0);
});
