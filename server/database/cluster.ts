import { setTimeout as wait } from 'node:timers/promises';
import pg from 'pg';
import {
  type Driver,
  databaseOn,
  GIVE_WAY,
  type OpenDatabase,
  QueryError,
  typeParsers,
} from './database';
import { createNames, isOutdated, type Names } from './preparedQueries';
import { sql } from './sql';

const types: pg.CustomTypesConfig = {
  getTypeParser: (oid, format) =>
    typeParsers[oid as number] ?? pg.types.getTypeParser(oid as number, format as 'text'),
};

/** How long a query, or the wait for a connection, may take before the server counts as hanging. */
const PATIENCE = 30_000;

/** A PostgreSQL server, reached by its address. */
export async function openCluster(
  address: string,
  patience = PATIENCE,
): Promise<OpenDatabase & { pool: pg.Pool }> {
  const pool = new pg.Pool({
    connectionString: address,
    types,
    connectionTimeoutMillis: patience,
    // Compiling a query takes longer than any of ours runs. A day without a zone is one of UTC, not of the machine.
    options: '-c jit=off -c timezone=UTC',
  });
  // A connection that the server drops while idle is replaced at the next query.
  pool.on('error', (error) => console.warn('[database] idle connection lost:', error.message));
  return {
    ...databaseOn(driverOn(pool, { pool, patience, names: createNames() })),
    close: closing(pool),
    pool,
  };
}

/** How long a server that doesn't answer is waited for at the end. */
const GOODBYE = 2000;

/** The pool counts as ended once it has said so to the server, which still has its connections then. */
function closing(pool: pg.Pool): () => Promise<void> {
  const open = new Map<pg.PoolClient, Promise<void>>();
  pool.on('connect', (client) => {
    const ended = new Promise<void>((resolve) => client.once('end', resolve));
    open.set(client, ended);
    void ended.then(() => open.delete(client));
  });
  return async () => {
    await pool.end();
    await Promise.race([Promise.all(open.values()), wait(GOODBYE, null, { ref: false })]);
  };
}

interface Cluster {
  pool: pg.Pool;
  patience: number;
  names: Names;
}

function driverOn(asked: pg.Pool | pg.PoolClient, cluster: Cluster): Driver {
  const { pool, patience, names } = cluster;
  return {
    async query(text, values) {
      const name = values.length > 0 ? names.of(text) : undefined;
      const query = { name, text, values, types, query_timeout: patience };
      try {
        const result = await asked.query(query);
        return { rows: result.rows, changed: result.rowCount ?? 0 };
      } catch (error) {
        if (!name || !isOutdated(error)) throw error;
        names.forget();
        // Within a transaction nothing more is answered: it has to begin anew.
        if (asked !== pool) throw Object.assign(error as Error, { code: GIVE_WAY });
        return this.query(text, values);
      }
    },
    script: (text) => asked.query(text),
    async transaction(work) {
      if (asked !== pool) return work(databaseOn(driverOn(asked, cluster)));
      const client = await pool.connect().catch((error) => {
        throw new QueryError(error.message);
      });
      // The pool hears only the clients that it holds, and an error that nobody hears ends the process.
      const lost = () => {};
      client.on('error', lost);
      const db = databaseOn(driverOn(client, cluster));
      let isBroken = false;
      try {
        await db.run(sql`begin`);
        const result = await work(db);
        await db.run(sql`commit`);
        return result;
      } catch (error) {
        // On a connection that doesn't answer, the end of the transaction would be waited for as well.
        isBroken = error instanceof QueryError && !error.isAnswer;
        isBroken ||= await db.run(sql`rollback`).then(
          () => false,
          () => true,
        );
        throw error;
      } finally {
        client.off('error', lost);
        client.release(isBroken);
      }
    },
  };
}
