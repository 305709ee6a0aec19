import type { Page } from 'playwright-core';
import { sql } from '../server/database/sql';
import { call } from './calls';
import type { Stage } from './harness';

/** A workspace of whoever is signed in on the page, with the questions of its first run answered. */
export async function makeWorkspace({ server }: Stage, page: Page, name: string): Promise<string> {
  const { id } = await call<{ id: string }>(page, 'create-workspace', { name });
  await server.services.db.run(
    sql`update workspaces set settings = '{"ws_type": "work"}' where id = ${id}`,
  );
  return id;
}

/** The workspace's name, which opens the list of the others. */
const current = (page: Page, workspace: string) =>
  page.getByRole('banner').getByRole('button', { name: workspace });

/** Waits until the page shows a workspace with its data. */
export async function shows(page: Page, workspace: string): Promise<void> {
  await current(page, workspace).waitFor();
  await page.getByText('Cargando workspace').waitFor({ state: 'hidden' });
}

export async function switchWorkspace(page: Page, from: string, to: string): Promise<void> {
  await current(page, from).click();
  await page.getByRole('dialog').getByRole('button', { name: to, exact: true }).click();
}
