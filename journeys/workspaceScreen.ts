import type { Page } from 'playwright-core';
import { sql } from '../server/database/sql';
import { addWorkspace } from '../server/functions/workspaces';
import type { Stage } from './harness';
import { confirmedAccount, signIn } from './people';

/** A workspace of the person with that address, with the questions of its first run answered. */
export async function makeWorkspace({ server }: Stage, email: string, name: string) {
  const { db } = server.services;
  const owner = await db.one<{ id: string }>(sql`select id from users where email = ${email}`);
  const id = await addWorkspace(db, owner.id, name, 'personal');
  await db.run(sql`update workspaces set settings = '{"ws_type": "work"}' where id = ${id}`);
  return id;
}

/** Ana with a workspace of her own, signed in on a device: where most stories begin. */
export async function settleAna(theStage: Stage) {
  await confirmedAccount(theStage, 'ana@example.com', { terms: true });
  const workspace = await makeWorkspace(theStage, 'ana@example.com', 'Norte');
  const ana = await theStage.profile();
  return { workspace, ana, home: await signIn(ana, 'ana@example.com') };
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

/** Accounts of two colleagues, ana@ and beto@example.com, and a workspace that both write in. */
export async function makeTwoColleagues(theStage: Stage): Promise<string> {
  for (const name of ['ana', 'beto']) {
    await confirmedAccount(theStage, `${name}@example.com`, { terms: true });
  }
  const workspace = await makeWorkspace(theStage, 'ana@example.com', 'Norte');
  await theStage.server.services.db.run(sql`
    insert into workspace_members (workspace_id, user_id, role)
    select ${workspace}, id, 'editor' from users where email = 'beto@example.com'`);
  return workspace;
}

/** Loads a page, and waits until it has also begun what it puts off while it is being opened. */
export async function untilSettled(page: Page, load: () => Promise<unknown>): Promise<void> {
  await Promise.all([page.waitForResponse(/quiet_minutes/), load()]);
}
