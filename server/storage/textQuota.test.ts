import { randomUUID } from 'node:crypto';
import { afterAll, beforeAll, expect, test } from 'vitest';
import * as Y from 'yjs';
import { sql } from '../database/sql';
import { startTestServer, type TestServer } from '../testing/server';
import { makeTeam, type Team } from '../testing/team';
import { findTexts, requireRoomForTexts } from './textQuota';

let server: TestServer;
let team: Team;
beforeAll(async () => {
  server = await startTestServer({ storageQuotaMb: 1 });
  team = await makeTeam(server);
});
afterAll(() => server.stop());

/** What people have by themselves, or nobody, each with a limit of its own. */
const OF_NO_WORKSPACE = `
  acquisitions answered_requests bluetooth_devices consents factors identities mail_tokens pomodoro_blocks
  pomodoro_timers profiles push_devices recovery_codes refresh_tokens seen_texts sessions sign_in_codes sign_in_tickets
  team_members teams users voice_fingerprints waiting_reminders
  attempts broadcasts bug_reports chat_bots chat_codes chat_listeners chat_messages chat_receipts client_errors
  departures discarded_files install_days job_rounds keys_in_use migrations outside_authorizations outside_clients
  platform_days waiting_letters workspaces
  named_files share_places shares`;

test('every table with words in it counts for a workspace, or is known not to', async () => {
  const { db } = server.services;
  const tables = await db.many<{ name: string }>(sql`
    select distinct relname as name from pg_class join pg_attribute on attrelid = pg_class.oid
    where relkind = 'r' and relnamespace = 'public'::regnamespace and attnum > 0
      and atttypid in ('text'::regtype, 'json'::regtype, 'jsonb'::regtype, 'bytea'::regtype)`);
  const known = new Set([
    ...(await findTexts(db)).map(({ table }) => table),
    ...OF_NO_WORKSPACE.trim().split(/\s+/),
  ]);
  expect(tables.map(({ name }) => name).filter((name) => !known.has(name))).toEqual([]);
});

const words = (letters: number) =>
  Array.from({ length: letters / 36 }, () => randomUUID()).join('');

test('what is stored beside the texts themselves takes their room, too', async () => {
  const { ana, bruno, workspaceId: workspace_id } = team;
  const hide = async (day: number) => {
    const response = await fetch(`${server.url}/rest/v1/rpc/guardar_ocultos_del_dia`, {
      method: 'POST',
      headers: { authorization: `Bearer ${bruno.token}`, 'content-type': 'application/json' },
      body: JSON.stringify({
        p_workspace_id: workspace_id,
        p_date: `2027-03-0${day}`,
        p_ocultos: [words(400_000)],
      }),
    });
    return response.status;
  };
  const statuses = [await hide(1), await hide(2), await hide(3), await hide(4), await hide(5)];
  expect(statuses.filter((status) => status >= 400)).toEqual([413, 413]);

  const { id } = (await ana.call('create-workspace', { name: 'Otro' })).body.data;
  const { db, settings } = server.services;
  await db.run(sql`
    insert into coedited_states (workspace_id, entity_type, entity_id, state)
    values (${id}, 'document', 1, ${Buffer.from(words(1_200_000))})`);
  await expect(requireRoomForTexts(db, settings, id, 2000)).rejects.toMatchObject({ status: 413 });

  // What people type together is kept where the stored text finds no room, and no more than as much again.
  const document = (await ana.call('create-document', { workspace_id: id })).body.data.id;
  const say = async () => {
    const doc = new Y.Doc();
    doc.getText('x').insert(0, words(600_000));
    const u = Buffer.from(Y.encodeStateAsUpdate(doc)).toString('base64');
    const said = { topic: `yjs-document-${document}`, event: 'update', payload: { u } };
    const response = await fetch(`${server.url}/realtime/v1/api/broadcast`, {
      method: 'POST',
      headers: { authorization: `Bearer ${ana.token}`, 'content-type': 'application/json' },
      body: JSON.stringify({ messages: [said] }),
    });
    return response.status;
  };
  expect([await say(), await say(), await say()]).toEqual([202, 202, 413]);
});

test('what would fill the disk is refused, however much room its workspace has', async () => {
  const { db, settings } = server.services;
  const much = { ...settings, storageQuotaMb: Number.MAX_SAFE_INTEGER };
  for (const workspaceId of [team.workspaceId, '']) {
    const bring = (length: number) => requireRoomForTexts(db, much, workspaceId, length);
    await bring(10_000);
    await expect(bring(Number.MAX_SAFE_INTEGER)).rejects.toMatchObject({ status: 507 });
  }
});
