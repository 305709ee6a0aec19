import { promisify } from 'node:util';
import { gzip, gzipSync } from 'node:zlib';
import { type ZodType, z } from 'zod';
import type { ApiTokenType } from '../src/records/apiToken';
import type { AnnouncedTable } from '../src/records/kinds';
import { workBehind } from './ai/eventStream';
import { askedBy } from './asking';
import { type Caller, holderOf, isApiToken } from './auth/apiTokens';
import { countAttempt, type Limit } from './auth/attempts';
import { bearerOf, identify } from './auth/identify';
import { type Database, QueryError } from './database/database';
import { parseJson } from './json';
import { once } from './once';
import { refusalReply, refuse } from './refusal';
import type { Right } from './rights';
import type { Services } from './services';
import { requireRoomForTexts } from './storage/textQuota';
import { type Costly, inTurn } from './turns';
import { noteWork } from './watched';

/**
 * While somebody types in a text, their page takes each 'UPDATE' of it for the echo of its own saves. What
 * they must hear of all the same is a 'PLACE': another name, folder or order.
 */
export type RowChange = 'INSERT' | 'UPDATE' | 'PLACE' | 'DELETE';

export interface PublicCall<Input> {
  input: Input;
  db: Database;
  services: Services;
  request: Request;
  /** What the world outside hears of: only when everything has been committed. */
  afterCommit(tell: () => void): void;
}

export interface PersonCall<Input> extends PublicCall<Input>, Caller {}

export interface WorkspaceCall<Input> extends PersonCall<Input> {
  /** The workspace that the right was checked for. */
  workspaceId: string;
  /** Tells the workspace about changed rows, once they are committed. */
  announce(table: AnnouncedTable, change: RowChange, rows: readonly (string | number)[]): void;
}

interface Declaration<Name extends string, Shape extends ZodType> {
  name: Name;
  method?: 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE';
  /** What the caller sends: the query, the JSON body, or the fields of a form. */
  input: Shape;
  /**
   * Writes run in one transaction, and once more where it had to give way to another one. Slow work on the outside
   * (language work, mail) must not hold one open.
   */
  transaction?: boolean;
}

interface PersonsDeclaration<Name extends string, Shape extends ZodType>
  extends Declaration<Name, Shape> {
  /** Takes long of what all share: a person has few of a kind under way at a time. */
  costly?: Costly;
  /** Which of a person's limited attempts this is, however it ends. */
  counts?: (input: z.output<Shape>) => Limit | null;
  /**
   * Personal tokens of this type open the function, too: `token: 'clipper'`. One is held to its workspace, which it
   * needn't name, and to what its person may do there, so that a function without a right takes none.
   */
  token?: ApiTokenType;
}

export interface ServerFunction<Name extends string = string, Given = unknown, Reply = unknown> {
  name: Name;
  /** Never there: what callers send and get, for the compiler alone. */
  contract?: { given: Given; reply: Reply };
  method: string;
  input: ZodType;
  answer(services: Services, request: Request): Promise<Response>;
}

/** What a function is run with where it isn't the request itself that asks for it. */
export interface Visit extends Caller {
  services: Services;
  request: Request;
}

type KeysOf<Fields> = Fields extends unknown ? keyof Fields : never;

/** A field that the function doesn't know would be dropped without a word. */
type Known<Fields, Given> = {
  [Key in Exclude<KeysOf<Fields>, KeysOf<Given> | 'workspace_id' | 'request_id'>]: never;
};

export interface PersonFunction<Name extends string, Given, Reply>
  extends ServerFunction<Name, Given, Reply> {
  /** Does the same for somebody who has been identified, and throws what `answer` refuses. */
  runFor<Fields extends Given>(visit: Visit, given: Fields & Known<Fields, Given>): Promise<Reply>;
}

/** A function that a signed-in person calls; with a right, in a workspace. */
export function serverFunction<const Name extends string, Shape extends ZodType, Reply>(
  declaration: PersonsDeclaration<Name, Shape> & {
    right: (input: z.output<Shape>) => Right;
    run: (call: WorkspaceCall<z.output<Shape>>) => Reply;
  },
): PersonFunction<Name, z.input<Shape>, Awaited<Reply>>;
export function serverFunction<const Name extends string, Shape extends ZodType, Reply>(
  declaration: PersonsDeclaration<Name, Shape> & {
    run: (call: PersonCall<z.output<Shape>>) => Reply;
  },
): PersonFunction<Name, z.input<Shape>, Awaited<Reply>>;
export function serverFunction<const Name extends string, Shape extends ZodType, Reply>(
  declaration: PersonsDeclaration<Name, Shape> & {
    right?: (input: z.output<Shape>) => Right;
    run: (call: WorkspaceCall<z.output<Shape>>) => Reply;
  },
): PersonFunction<Name, z.input<Shape>, Awaited<Reply>> {
  const run: Run<z.output<Shape>> = async (call, commit, { requestId, caller, length }) => {
    const { services } = call;
    const { user, outside } = caller ?? (await personOf(services, call.request));
    const limit = declaration.counts?.(call.input);
    if (limit) await countAttempt(services.db, [limit, user.id]);
    const answer = async (db: Database) => {
      const workspaceId = declaration.right
        ? await declaration.right(call.input)({ db, userId: user.id })
        : '';
      // By what the right found and not by what was asked for: an id leads into any workspace of the person.
      if (outside?.workspaceId && outside.workspaceId !== workspaceId) {
        refuse(403, 'Este token es de otro workspace.');
      }
      await requireRoomForTexts(db, services.settings, workspaceId, length);
      return askedBy(user.id, () =>
        declaration.run({
          ...call,
          db,
          user,
          outside,
          workspaceId,
          afterCommit: (tell) => call.afterCommit(() => askedBy(user.id, tell)),
          announce: (table, change, rows) =>
            call.afterCommit(() => announceChange(services, workspaceId, table, change, rows)),
        }),
      );
    };
    const work = () =>
      commit(async (db) => {
        if (!requestId) return answer(db);
        const request = { id: requestId, userId: user.id };
        return resultOf(await once(db, request, async () => fieldsOf(await answer(db))));
      });
    const done = noteWork(`${declaration.name} of ${user.id}`);
    try {
      if (!declaration.costly) return await work();
      return await inTurn([declaration.costly, user.id], call.request.signal, work, behind);
    } finally {
      done();
    }
  };
  return {
    ...answering(declaration, run, declaration.token),
    runFor: ({ services, request, ...caller }, given) =>
      perform(declaration, run, {
        services,
        request,
        given,
        length: JSON.stringify(given).length,
        caller,
      }) as Promise<Awaited<Reply>>,
  };
}

/** An answer that grows has its work behind it. */
const behind = (result: unknown) =>
  result instanceof Response ? workBehind.get(result) : undefined;

/** A function that anybody may call: signing in, and what comes before it. */
export function publicFunction<const Name extends string, Shape extends ZodType, Reply>(
  declaration: Declaration<Name, Shape> & {
    run: (call: PublicCall<z.output<Shape>>) => Reply;
  },
): ServerFunction<Name, z.input<Shape>, Awaited<Reply>> {
  return answering(declaration, (call, commit) =>
    commit(async (db) => declaration.run({ ...call, db })),
  );
}

/** Null for the rows says that the whole list is to be read anew. */
export function announceChange(
  services: Services,
  workspaceId: string,
  table: AnnouncedTable,
  change: RowChange,
  rows: readonly (string | number)[] | null,
): void {
  if (rows?.length === 0) return;
  services.channels.broadcast(`ws-cambios-${workspaceId}`, 'cambio', {
    tabla: table,
    op: change,
    filas: rows,
  });
}

/** A reply whose fields stand beside `success` and not inside `data`. */
export class TopLevel<Fields extends object = Record<string, unknown>> {
  constructor(readonly fields: Fields) {}
}

export function topLevel<Fields extends object>(fields: Fields): TopLevel<Fields> {
  return new TopLevel(fields);
}

const fieldsOf = (result: unknown): Record<string, unknown> =>
  result instanceof TopLevel ? result.fields : { data: result };

/** The other way round. */
const resultOf = (fields: Record<string, unknown>): unknown =>
  Object.keys(fields).join() === 'data' ? fields.data : topLevel(fields);

/** Whoever may send the same request again gives it an id: in a transaction it is then done once. */
const requestIdOf = (given: Record<string, unknown>) =>
  z.uuid().optional().catch(undefined).parse(given.request_id);

/** Whoever asks in the application itself. */
const personOf = async (services: Services, request: Request): Promise<Caller> => ({
  user: await identify(services, bearerOf(request)),
  outside: null,
});

type Commit = (work: (db: Database) => Promise<unknown>) => Promise<unknown>;

type Run<Input> = (
  call: PublicCall<Input>,
  commit: Commit,
  by: { requestId: string | undefined; caller: Caller | undefined; length: number },
) => Promise<unknown>;

interface Asked {
  services: Services;
  request: Request;
  given: Record<string, unknown>;
  /** How many letters of text came, whatever the request says of itself. */
  length: number;
  caller?: Caller | undefined;
}

/** Of a transaction that has to give way to others. */
const ATTEMPTS = 5;

/** Runs a function on what was sent, and tells of what it changed once that is committed. */
async function perform<Shape extends ZodType>(
  { method = 'POST', transaction = method !== 'GET', input: shape }: Declaration<string, Shape>,
  run: Run<z.output<Shape>>,
  { services, request, given, length, caller }: Asked,
): Promise<unknown> {
  const { db } = services;
  const input = readAs(shape, given);
  const toTell: (() => void)[] = [];
  const commit: Commit = async (work) => {
    for (let attempt = 1; ; attempt += 1) {
      toTell.length = 0;
      try {
        return await db.transaction(work);
      } catch (error) {
        // Nothing of it has been done: whoever asked for it needn't hear that somebody else was quicker.
        const isOver = attempt === ATTEMPTS || !(error instanceof QueryError && error.gaveWay);
        if (isOver) throw error;
      }
    }
  };
  const result = await run(
    { input, db, services, request, afterCommit: (tell) => toTell.push(tell) },
    transaction ? commit : (work) => work(db),
    { requestId: transaction ? requestIdOf(given) : undefined, caller, length },
  );
  for (const tell of toTell) tell();
  return result;
}

function answering<Name extends string, Shape extends ZodType>(
  declaration: Declaration<Name, Shape>,
  run: Run<z.output<Shape>>,
  tokens?: ApiTokenType,
): ServerFunction<Name, never, never> {
  const { name, method = 'POST' } = declaration;
  return {
    name,
    method,
    input: declaration.input,
    async answer(services, request) {
      try {
        const sent = await readInput(request);
        const token = bearerOf(request);
        const caller =
          tokens && isApiToken(token) ? await holderOf(services, token, tokens) : undefined;
        const own = caller?.outside?.workspaceId;
        const given = own ? { workspace_id: own, ...sent.given } : sent.given;
        const asked = { services, request, ...sent, given, caller };
        const result = await perform(declaration, run, asked);
        if (result instanceof Response) return result;
        return await success(request, fieldsOf(result));
      } catch (error) {
        return refusalReply(error, name);
      }
    },
  };
}

const gzipped = promisify(gzip);

/** To hand anything shorter to another thread takes longer than to pack it here. */
const LONG_ANSWER = 20_000;

/** Lists shrink to a tenth. With short answers that would cost more than all the rest of the call. */
async function success(request: Request, fields: Record<string, unknown>): Promise<Response> {
  const body = Buffer.from(JSON.stringify({ success: true, ...fields }));
  const headers = { 'content-type': 'application/json', vary: 'accept-encoding' };
  const isShort = body.length < 2000;
  if (isShort || !/\bgzip\b/.test(request.headers.get('accept-encoding') ?? '')) {
    return new Response(body, { headers });
  }
  const packed = body.length < LONG_ANSWER ? gzipSync(body) : await gzipped(body);
  return new Response(packed, { headers: { ...headers, 'content-encoding': 'gzip' } });
}

/** Forms bring files. A long text comes as JSON, which is looked at before it is read. */
const LONGEST_FIELD = 100_000;

/** Query and body are one record: some functions take an id in the address of a DELETE, others in its body. */
async function readInput(request: Request): Promise<Pick<Asked, 'given' | 'length'>> {
  const fields: Record<string, unknown> = Object.fromEntries(new URL(request.url).searchParams);
  if (request.method === 'GET') return { given: fields, length: 0 };
  if (request.headers.get('content-type')?.startsWith('multipart/form-data')) {
    const form = await request
      .formData()
      .catch(() => refuse(400, 'El pedido no es un formulario válido.'));
    const isLong = [...form.values()].some(
      (value) => typeof value === 'string' && value.length > LONGEST_FIELD,
    );
    if (isLong) refuse(413, 'El envío es demasiado grande.');
    return { given: { ...fields, ...Object.fromEntries(form) }, length: 0 };
  }
  const text = await request.text();
  const { length } = text;
  if (!text) return { given: fields, length };
  // Mail programs unsubscribe with such a form.
  if (request.headers.get('content-type')?.startsWith('application/x-www-form-urlencoded')) {
    return { given: { ...fields, ...Object.fromEntries(new URLSearchParams(text)) }, length };
  }
  try {
    const body = z.record(z.string(), z.unknown()).parse(parseJson(text));
    return { given: { ...fields, ...body }, length };
  } catch {
    return refuse(400, 'El pedido no es JSON válido.');
  }
}

const INVALID = 'Alguno de los datos no vale. Revisalos y probá de nuevo.';

/** Whoever sent something invalid reads a sentence of ours; `detail` tells a programmer which field it was. */
function readAs<Shape extends ZodType>(shape: Shape, given: unknown): z.output<Shape> {
  const { data, error } = shape.safeParse(given, { error: () => INVALID });
  if (!error) return data;
  const issue = error.issues.find(({ message }) => message !== INVALID) ?? error.issues[0];
  const detail = issue && `${issue.path.join('.')}: ${issue.code}`;
  return refuse(400, issue?.message ?? INVALID, undefined, { detail });
}
