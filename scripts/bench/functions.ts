import { openCluster } from '../../server/database/cluster';
import { sql } from '../../server/database/sql';
import { report } from './report';
import { type Setting, serverApart } from './setting';

const REQUESTS = 3000;
const AT_ONCE = 8;

/** A named function with everything around it, and its one query alone. */
export async function functionAgainstItsSql({ buildDir }: Setting): Promise<void> {
  const { people, databaseUrl, stop } = await serverApart({ buildDir });
  const [ana] = people;
  for (const name of ['Uno', 'Dos', 'Tres']) await ana.call('create-workspace', { name });
  const asked = await rate(() => ana.call('get-user-workspaces', {}, 'GET'));
  if (!databaseUrl) {
    report('get-user-workspaces', { value: asked, unit: 'a second' });
    return stop();
  }
  const db = await openCluster(databaseUrl);
  const bare = await rate(() =>
    db.many(sql`
      select workspaces.id, name, settings, workspace_type, mine.role, created_at,
        (select count(*) from workspace_members where workspace_id = workspaces.id) as member_count
      from workspace_members mine join workspaces on workspaces.id = mine.workspace_id
      where mine.user_id = ${ana.id}
      order by created_at, workspaces.id`),
  );
  await db.close();
  report('get-user-workspaces', { value: asked, unit: 'a second' });
  report('  its SQL alone', { value: bare / asked, unit: 'times as many' });
  await stop();
}

async function rate(once: () => Promise<unknown>): Promise<number> {
  for (let warm = 0; warm < 200; warm++) await once();
  const started = performance.now();
  let left = REQUESTS;
  const worker = async () => {
    while (left-- > 0) await once();
  };
  await Promise.all(Array.from({ length: AT_ONCE }, worker));
  return REQUESTS / ((performance.now() - started) / 1000);
}
