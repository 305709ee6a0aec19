import type { Database } from '../database/database';
import { json, sql } from '../database/sql';
import type { Services } from '../services';
import type { PushMessage, Subscription } from './push';

export interface Device {
  kind: 'fcm' | 'web';
  identity: string;
  keys?: Subscription['keys'] | null;
  platform: string;
}

/** A browser that changed hands tells its new user what is theirs, and the former one nothing. */
export async function registerDevice(
  db: Database,
  sessionId: string,
  { kind, identity, keys = null, platform }: Device,
): Promise<void> {
  await db.run(sql`
    insert into push_devices (identity, session_id, kind, keys, platform)
    values (${identity}, ${sessionId}, ${kind}, ${keys && json(keys)}, ${platform})
    on conflict (identity) do update set session_id = excluded.session_id, kind = excluded.kind,
      keys = excluded.keys, platform = excluded.platform, updated_at = now()`);
}

/** Sends to every browser where the person is signed in. Answers whether a push service took it. */
export async function pushTo(
  { db, push }: Services,
  userId: string,
  message: PushMessage,
): Promise<boolean> {
  const subscriptions = await db.many<Subscription>(sql`
    select identity as endpoint, keys
    from push_devices join sessions on sessions.id = session_id
    where user_id = ${userId} and revoked_at is null and push_devices.kind = 'web'
    order by updated_at desc limit ${MOST_DEVICES}`);
  const taken = await Promise.all(
    subscriptions.map(async (to) => {
      try {
        if ((await push.send(to, message)) === 'sent') return true;
        await db.run(sql`delete from push_devices where identity = ${to.endpoint}`);
      } catch (error) {
        console.warn('[push]', new URL(to.endpoint).host, (error as Error).message);
      }
      return false;
    }),
  );
  return taken.includes(true);
}

const MOST_DEVICES = 20;
