import pg from 'pg';
import { type Driver, databaseOn, type OpenDatabase, typeParsers } from './database';

const types: pg.CustomTypesConfig = {
  getTypeParser: (oid, format) =>
    typeParsers[oid as number] ?? pg.types.getTypeParser(oid as number, format as 'text'),
};

/** A PostgreSQL server, reached by its address. */
export async function openCluster(address: string): Promise<OpenDatabase & { pool: pg.Pool }> {
  const pool = new pg.Pool({ connectionString: address, types });
  // A connection that the server drops while idle is replaced at the next query.
  pool.on('error', (error) => console.warn('[database] idle connection lost:', error.message));
  return {
    ...databaseOn(driverOn(pool, pool)),
    close: () => pool.end(),
    pool,
  };
}

function driverOn(asked: pg.Pool | pg.PoolClient, pool: pg.Pool): Driver {
  return {
    async query(text, values) {
      const result = await asked.query({ text, values, types });
      return { rows: result.rows, changed: result.rowCount ?? 0 };
    },
    script: (text) => asked.query(text),
    async transaction(work) {
      if (asked !== pool) return work(databaseOn(driverOn(asked, pool)));
      const client = await pool.connect();
      try {
        await client.query('begin');
        const result = await work(databaseOn(driverOn(client, pool)));
        await client.query('commit');
        return result;
      } catch (error) {
        await client.query('rollback').catch(() => {});
        throw error;
      } finally {
        client.release();
      }
    },
  };
}
