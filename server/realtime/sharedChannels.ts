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

/** Runs statements one after the other, which keeps what is said in its order. */
type Ask = (text: string, values: unknown[]) => Promise<pg.QueryResult<{ body: string }>>;

/** Channels over several server processes that share one PostgreSQL. */
export async function openSharedChannels(databaseUrl: string): Promise<OpenChannels> {
  const local = createChannels();
  const own = createChannels();
  const self = randomUUID();
  let connection: { client: pg.Client; ask: Ask } | null = null;
  let closed = false;
  let hearing = Promise.resolve();

  async function connect(): Promise<void> {
    const client = new pg.Client({ connectionString: databaseUrl });
    const ask = inTurn(client);
    client.on('error', lost);
    client.on('end', () => {
      if (connection?.client === client) void reconnect();
    });
    client.on('notification', ({ payload = '' }) => {
      hearing = hearing.then(() => hear(ask, JSON.parse(payload) as Notice)).catch(lost);
    });
    await client.connect();
    await client.query(`listen ${NOTICE}`);
    if (closed) return client.end();
    connection = { client, ask };
  }

  function lost(error: unknown): void {
    if (!closed) console.warn('[realtime] trouble reaching the other server processes:', error);
  }

  async function reconnect(): Promise<void> {
    connection = null;
    while (!closed && !connection) {
      await wait(RETRY_AFTER, undefined, { ref: false });
      await connect().catch(lost);
    }
  }

  async function hear(ask: Ask, notice: Notice): Promise<void> {
    if (notice.process === self) return;
    if ('said' in notice) return local.broadcast(...notice.said);
    const { rows } = await ask('select body from broadcasts where id = $1', [notice.kept]);
    for (const { body } of rows) local.broadcast(...(JSON.parse(body) as Said));
  }

  await connect();
  return {
    listen: local.listen,
    listenHere: own.listen,
    broadcast(...said) {
      own.broadcast(...said);
      local.broadcast(...said);
      if (connection) say(connection.ask, self, said).catch(lost);
    },
    async close() {
      closed = true;
      const open = connection;
      connection = null;
      await open?.client.end();
      await local.close();
    },
  };
}

function inTurn(client: pg.Client): Ask {
  let last: Promise<unknown> = Promise.resolve();
  return (text, values) => {
    const result = last.then(() => client.query(text, values));
    last = result.catch(() => {});
    return result;
  };
}

async function say(ask: Ask, process: string, said: Said): Promise<void> {
  const notice = JSON.stringify({ process, said } satisfies Notice);
  if (Buffer.byteLength(notice) <= MAX_NOTICE) {
    await ask('select pg_notify($1, $2)', [NOTICE, notice]);
    return;
  }
  await ask(
    `with old as (delete from broadcasts where created_at < now() - interval '1 minute'),
       kept as (insert into broadcasts (body) values ($3) returning id)
     select pg_notify($1, json_build_object('process', $2::text, 'kept', id)::text) from kept`,
    [NOTICE, process, JSON.stringify(said)],
  );
}
