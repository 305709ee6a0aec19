import { randomUUID } from 'node:crypto';
import { setTimeout as wait } from 'node:timers/promises';
import pg from 'pg';
import { createChannels, type OpenChannels } from './channels';

const NOTICE = 'quorvanelle_broadcast';
/** PostgreSQL takes notices of up to 7999 bytes; what is longer waits in a table. */
const MAX_NOTICE = 7500;
const RETRY_AFTER = 1000;

type Said = [channel: string, event: string, payload: unknown, sender?: string];

/** What one process tells the others: a broadcast, or the row that holds it. */
type Notice = { process: string; said: Said } | { process: string; kept: number };

/**
 * Channels over several server processes that share one PostgreSQL. One connection both sends and
 * hears, so that what is said in order arrives in order.
 */
export async function openSharedChannels(databaseUrl: string): Promise<OpenChannels> {
  const local = createChannels();
  const self = randomUUID();
  let connection: pg.Client | null = null;
  let closed = false;
  let hearing = Promise.resolve();

  async function connect(): Promise<void> {
    const client = new pg.Client({ connectionString: databaseUrl });
    client.on('error', lost);
    client.on('end', () => {
      if (connection === client) void reconnect();
    });
    client.on('notification', ({ payload = '' }) => {
      hearing = hearing.then(() => hear(client, JSON.parse(payload) as Notice)).catch(lost);
    });
    await client.connect();
    await client.query(`listen ${NOTICE}`);
    connection = client;
  }

  async function reconnect(): Promise<void> {
    connection = null;
    while (!closed && !connection) {
      await wait(RETRY_AFTER, undefined, { ref: false });
      await connect().catch(lost);
    }
  }

  async function hear(client: pg.Client, notice: Notice): Promise<void> {
    if (notice.process === self) return;
    if ('said' in notice) return local.broadcast(...notice.said);
    const { rows } = await client.query<{ body: string }>(
      'select body from broadcasts where id = $1',
      [notice.kept],
    );
    for (const { body } of rows) local.broadcast(...(JSON.parse(body) as Said));
  }

  await connect();
  return {
    listen: local.listen,
    broadcast(...said) {
      local.broadcast(...said);
      if (connection) say(connection, self, said).catch(lost);
    },
    async close() {
      closed = true;
      const client = connection;
      connection = null;
      await client?.end();
      await local.close();
    },
  };
}

/** A single statement, since statements on one connection keep their order. */
async function say(client: pg.Client, process: string, said: Said): Promise<void> {
  const notice = JSON.stringify({ process, said } satisfies Notice);
  if (Buffer.byteLength(notice) <= MAX_NOTICE) {
    await client.query('select pg_notify($1, $2)', [NOTICE, notice]);
    return;
  }
  await client.query(
    `with old as (delete from broadcasts where created_at < now() - interval '1 minute'),
       kept as (insert into broadcasts (body) values ($3) returning id)
     select pg_notify($1, json_build_object('process', $2::text, 'kept', id)::text) from kept`,
    [NOTICE, process, JSON.stringify(said)],
  );
}

function lost(error: unknown): void {
  console.warn('[realtime] trouble reaching the other server processes:', error);
}
