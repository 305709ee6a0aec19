import type { Person } from '../auth/identify';
import type { Database } from '../database/database';
import { sql } from '../database/sql';
import { reach } from '../reaching/reach';
import { allows, roleIn } from '../rights';
import type { Services } from '../services';
import { nameOf } from '../sharing/notices';
import { canOpen } from '../sharing/rights';

/**
 * A text of an earlier moment is back. Whoever wrote since then may find their words among the versions alone: answers
 * what tells them.
 */
export async function tellingWriters(
  db: Database,
  services: Services,
  by: Person,
  { id, workspaceId, since }: { id: number; workspaceId: string; since: string },
): Promise<() => Promise<void>> {
  const writers = await db.many<{ user_id: string }>(sql`
    delete from document_writers
    where document_id = ${id} and user_id <> ${by.id}
      and wrote_at > ${since}::timestamptz - interval '1 minute'
    returning user_id`);
  const { name } = await db.one<{ name: string }>(sql`select name from documents where id = ${id}`);
  const from = await nameOf(db, by);
  const say = (language: 'es' | 'en') =>
    language === 'en'
      ? {
          title: `${from} went back to an earlier version of “${name || 'Untitled'}”`,
          body: 'What was written since is in its version history.',
        }
      : {
          title: `${from} volvió a una versión anterior de «${name || 'Sin título'}»`,
          body: 'Lo que se escribió desde entonces está en su historial de versiones.',
        };
  return async () => {
    for (const { user_id: userId } of writers) {
      const person = { db: services.db, userId };
      if (!(await allows(canOpen('read', 'documents', id), person))) continue;
      const isMember = await roleIn(services.db, userId, workspaceId);
      const query = `tab=docs&doc=${id}${isMember ? `&ws=${workspaceId}` : ''}`;
      await reach(services, userId, { kind: 'earlier_version', say, query, pagesFirst: 'open' });
    }
  };
}
