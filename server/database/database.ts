import type { SqlText } from './sql';

/** Runs SQL. The embedded database and a PostgreSQL server answer alike: json as objects, times as ISO texts. */
export interface Database {
  /** All rows. */
  many<Row>(query: SqlText): Promise<Row[]>;
  /** The first row, or null. */
  maybe<Row>(query: SqlText): Promise<Row | null>;
  /** The one row that must be there. */
  one<Row>(query: SqlText): Promise<Row>;
  /** The "id" of each row. */
  ids(query: SqlText): Promise<number[]>;
  /** How many rows were changed. */
  run(query: SqlText): Promise<number>;
  /** Everything in `work` happens, or nothing. Inside a transaction it joins the running one. */
  transaction<Result>(work: (db: Database) => Promise<Result>): Promise<Result>;
  /** Runs a script of several statements without values, for migrations. */
  script(text: string): Promise<void>;
}

export interface OpenDatabase extends Database {
  close(): Promise<void>;
}

/** What a driver has to offer; the rest of `Database` follows from it. */
export interface Driver {
  query(text: string, values: unknown[]): Promise<{ rows: unknown[]; changed: number }>;
  script(text: string): Promise<unknown>;
  transaction<Result>(work: (db: Database) => Promise<Result>): Promise<Result>;
}

/** PostgreSQL's code for a transaction that has to begin anew, because of what others did meanwhile. */
export const GIVE_WAY = '40001';

/** A failed query without its values: those are what people wrote, and an error may end up in a log. */
export class QueryError extends Error {
  constructor(
    message: string,
    /** PostgreSQL's own, of which the first two signs tell the kind. */
    readonly code?: string,
    readonly query?: string,
  ) {
    super(message);
  }

  /** Whether the database refused the query. Otherwise it couldn't be reached, and the connection is lost. */
  get isAnswer(): boolean {
    return /^[0-9A-Z]{5}$/.test(this.code ?? '') && !/^(08|57P)/.test(this.code ?? '');
  }

  /** Whether two transactions waited for each other, and this is the one that had to give way. */
  get gaveWay(): boolean {
    return this.code === '40P01' || this.code === GIVE_WAY;
  }
}

export function databaseOn(driver: Driver): Database {
  const ask = async (query: SqlText) => {
    const { text, values } = query.toQuery();
    try {
      return await driver.query(text, values);
    } catch (error) {
      const { message, code } = error as Error & { code?: string };
      throw new QueryError(message, code, text);
    }
  };
  return {
    many: async <Row>(query: SqlText) => (await ask(query)).rows as Row[],
    maybe: async <Row>(query: SqlText) => ((await ask(query)).rows[0] as Row | undefined) ?? null,
    one: async <Row>(query: SqlText) => {
      const [row] = (await ask(query)).rows;
      if (row === undefined) throw new Error('Expected a row, found none');
      return row as Row;
    },
    ids: async (query) => ((await ask(query)).rows as { id: number }[]).map(({ id }) => id),
    run: async (query) => (await ask(query)).changed,
    transaction: (work) => driver.transaction(work),
    script: async (text) => {
      await driver.script(text);
    },
  };
}

/** PostgreSQL type numbers whose texts both drivers read alike. */
export const typeParsers: Record<number, (text: string) => unknown> = {
  20: Number, // int8
  1016: (text) => JSON.parse(`[${text.slice(1, -1).toLowerCase()}]`), // int8[]
  1082: (text) => text, // date: a calendar day, not a moment
  1114: (text) => new Date(`${text}Z`).toISOString(), // timestamp
  1184: (text) => new Date(text).toISOString(), // timestamptz
  1700: Number, // numeric
};
