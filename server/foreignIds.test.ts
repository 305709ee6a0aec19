import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { z } from 'zod';
import { column, join, type SqlText, sql } from './database/sql';
import { loadFunctions } from './registry';
import { type Caller, callers } from './testing/callers';
import { calls, makeOneOfEach } from './testing/everyCall';
import { startTestServer, type TestServer } from './testing/server';
import { makeTeam, type Team } from './testing/team';

/** Where the tables count on from for the second workspace, whose things are told from the first one's by their ids. */
const SECOND = 1000;
const MARK = 'de los otros';

type Fields = Record<string, unknown>;
type FieldsFor = Awaited<ReturnType<typeof makeOneOfEach>>;

let server: TestServer;
let others: Team;
let own: Team;
let theirs: FieldsFor;
let mine: FieldsFor;

beforeAll(async () => {
  // Jobs whose time comes meanwhile would change what the others have.
  vi.useFakeTimers({ toFake: ['Date'] });
  server = await startTestServer();
  const { db } = server.services;
  others = await makeTeam(server);
  theirs = await makeOneOfEach(server, others);
  for (const table of ['documents', 'canvases', 'meetings', 'tasks']) {
    const name = column(table === 'tasks' ? 'title' : 'name');
    await db.run(sql`update ${column(table)} set ${name} = ${MARK}`);
  }
  own = await makeTeam(server);
  const sequences = await db.many<{ name: string }>(sql`
    select sequencename as name from pg_sequences where schemaname = 'public'`);
  for (const { name } of sequences) {
    await db.run(sql`select setval(${`"${name}"`}::regclass, ${SECOND}, false)`);
  }
  mine = await makeOneOfEach(server, own, SECOND);
}, 60_000);
afterAll(async () => {
  vi.useRealTimers();
  await server.stop();
});

/** Beside what each function needs: by which a thing may be tied to another one. */
const ties = (id: number): Fields => ({
  parent_document_id: id,
  suggested_document_id: id,
  source_meeting_id: id,
  within: id,
  assignee_entity_id: id,
  collection_id: id,
  move_to_collection_id: id,
  place_id: id,
  account_id: id,
  comment_id: id,
  contribution_id: id,
  fragmento_id: id,
  other_id: id,
  hijo_id: id,
  padre_id: id,
  sumar: [{ id }],
  entity_ids: [id],
  relatedEntities: { projects: [{ id }] },
  related_entities: { projects: [{ id }] },
});

const fieldsOf = ({ anyOf, oneOf, allOf, properties }: z.core.JSONSchema.BaseSchema): string[] =>
  [anyOf ?? oneOf ?? allOf ?? []]
    .flat()
    .flatMap(fieldsOf)
    .concat(Object.keys(properties ?? {}));

/** What takes something away comes last: the others need it. */
const takes = (call: string) => /delete|purge|leave|remove|reset|merge|move|borrar/.test(call);
const leftOut = /^(auth-|delete-account|export-account|summarize-meeting)/;

/** Every call for the own workspace, with the id of one thing of the other one in it. */
async function* strayCalls() {
  const functions = [...(await loadFunctions()).values()].flat();
  const known = new Map(
    functions.map(({ name, method, input }) => {
      const schema = z.toJSONSchema(input, { io: 'input', unrepresentable: 'any' });
      return [`${method} ${name}`, new Set(fieldsOf(schema))];
    }),
  );
  const order = Object.entries(callers).sort(([a], [b]) => Number(takes(a)) - Number(takes(b)));
  for (const [call, stated] of order) {
    const [caller, more = {}] = [stated].flat() as [Caller, Fields?];
    const [name = '', action] = call.split(':');
    if (caller === 'elsewhere' || leftOut.test(name)) continue;
    for (const method of calls.get(call) ?? []) {
      const isAsked = ([field]: [string, unknown]) => known.get(`${method} ${name}`)?.has(field);
      const usual = Object.fromEntries(
        Object.entries({ ...mine(action), ...more }).filter(isAsked),
      );
      const foreign = Object.entries({ ...ties(1), ...theirs(action) }).filter(isAsked);
      for (const [field, value] of foreign) {
        const isId = JSON.stringify(value) !== JSON.stringify(usual[field]);
        if (isId && field !== 'workspace_id' && field !== 'user_id') {
          yield {
            name,
            method,
            what: `${method} ${call}, ${field}`,
            fields: { ...usual, [field]: value },
          };
        }
      }
    }
  }
}

/** Tables whose rows belong to a workspace, and how they point to one another. */
async function pointers() {
  const { db } = server.services;
  const tables = await db.many<{ name: string }>(sql`
    select table_name as name from information_schema.columns
    join information_schema.tables using (table_schema, table_name)
    where table_schema = 'public' and column_name = 'workspace_id' and table_type = 'BASE TABLE'`);
  const keys = await db.many<Record<'child' | 'by' | 'parent', string>>(sql`
    select conrelid::regclass::text as child, attname as by, confrelid::regclass::text as parent
    from pg_constraint join pg_attribute on attrelid = conrelid and attnum = conkey[1]
    where contype = 'f' and cardinality(conkey) = 1`);
  const owned = new Set(tables.map(({ name }) => name));
  return { owned: [...owned], keys: keys.filter(({ parent }) => owned.has(parent)) };
}

/** Ties between things of two workspaces, by the table that holds them. */
async function crossings(): Promise<string[]> {
  const { owned, keys } = await pointers();
  const found: SqlText[] = keys.flatMap(({ child, by, parent }, index) => {
    const ends = owned.includes(child)
      ? [sql`select workspace_id, ${column(by)} as id from ${column(child)}`]
      : keys
          .slice(index + 1)
          .filter((other) => other.child === child)
          .map(
            (other) => sql`
              select workspace_id, here.${column(by)} as id from ${column(child)} here
              join ${column(other.parent)} there on there.id = here.${column(other.by)}`,
          );
    return ends.map(
      (end) => sql`
        select ${`${child}.${by}`} as name from (${end}) one join ${column(parent)} other on other.id = one.id
        where one.workspace_id <> other.workspace_id`,
    );
  });
  const rows = await server.services.db.many<{ name: string }>(join(found, ' union '));
  return rows.map(({ name }) => name);
}

/** All that the others have, a line for each table. */
async function belongings(): Promise<string[]> {
  const { owned } = await pointers();
  const rows = owned.map(
    (name) => sql`
      select ${name} || ' ' || coalesce(md5(string_agg(row::text, '' order by row::text)), '') as line
      from ${column(name)} row where workspace_id = ${others.workspaceId}`,
  );
  const lines = await server.services.db.many<{ line: string }>(join(rows, ' union all '));
  return lines.map(({ line }) => line).sort();
}

test('an id of another workspace leads nowhere, whatever function it is handed', {
  timeout: 120_000,
}, async () => {
  const before = await belongings();
  const told: string[] = [];
  let count = 0;
  for await (const { name, method, what, fields } of strayCalls()) {
    const { body } = await server.call(name, fields, method, own.ana.token);
    if (JSON.stringify(body).includes(MARK)) told.push(what);
    count += 1;
  }
  expect(count).toBeGreaterThan(200);
  expect(told).toEqual([]);
  expect(await crossings()).toEqual([]);
  expect(await belongings()).toEqual(before);
});
