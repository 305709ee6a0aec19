import { notifyManager, type QueryClient, replaceEqualDeep } from '@tanstack/react-query';
import type { DataKind } from '../dataChanged';
import type { RowId, RowsEvent } from '../events';
import { sessionGeneration } from '../tokens';

/**
 * A list that people change: how it is read, and what says that it changed elsewhere. Most belong to a
 * workspace; its `owner` may as well be the board, task or recap that has it. One thing that is changed
 * in parts is a list of one.
 */
export interface List<Row, Beside = unknown> {
  name: string;
  /** `part` names what is wanted of a list that is never read whole, such as some months of events. */
  read(owner: string, token: string | null, part?: string): Promise<Row[] | Reading<Row, Beside>>;
  /** Reads only these, where others changed a few rows of a long list. */
  readSome?(
    owner: string,
    token: string | null,
    ids: readonly RowId[],
    part?: string,
  ): Promise<Row[]>;
  /** Their order, where those who show them count on it. Otherwise new ones come first. */
  inOrder?(one: Row, other: Row): number;
  /** How many rows it reads at most. With as many there may be more. */
  most?: number;
  event?: RowsEvent;
  kind?: DataKind;
  /** Nothing says that it changed elsewhere, so whoever opens it has it read again. */
  isUntold?: boolean;
  /** Shows the list as it last was while it is being read. */
  memory?: ListMemory<Row>;
}

/** What came with the rows: whether the person may write there, say. No change touches it. */
export interface Reading<Row, Beside = unknown> {
  rows: Row[];
  beside?: Beside;
}

export interface ListMemory<Row> {
  load(owner: string): { rows: Row[]; at: number } | null;
  save(owner: string, rows: Row[]): void;
}

/** What a change makes of the list, and how it is saved. */
export interface RowsChange<Row, Saved = unknown> extends Partial<Lasting<Row>> {
  /** At once. Without it the list stays as it is until the change is saved. */
  apply?(rows: Row[]): Row[];
  save(): Promise<Saved>;
  /** Where the server's answer says more than `apply` knew: the id of a new row, say. */
  settle?(rows: Row[], saved: Saved): Row[];
  /** Whoever changes it sees to it that the list is read again. */
  readsLater?: boolean;
}

/**
 * A list may be read from a copy of the database that is behind what was saved a moment ago. A lasting
 * change stays over the list until a reading has it.
 */
interface Lasting<Row> {
  isIn(rows: Row[]): boolean;
  /** A newer change about the same thing takes its place. */
  about: string;
}

/** A change over the list: under way, or with `until` saved but perhaps not read yet. */
export interface Pending<Row> extends Partial<Lasting<Row>> {
  apply(rows: Row[]): Row[];
  until?: number;
}

/** Nothing is behind for so long. */
const BEHIND_MS = 30_000;

/** Without a part it stands for all the parts that have been read. */
export const rowsKey = (list: { name: string }, owner: string, part?: string) =>
  ['rows', list.name, owner, ...(part === undefined ? [] : [part])] as const;

export const pendingKey = (list: { name: string }, owner: string) =>
  ['rows under way', list.name, owner] as const;

export const withPending = <Row>(rows: Row[], pending: readonly Pending<Row>[]): Row[] =>
  pending.reduce((changed, { apply }) => apply(changed), rows);

const setPending = <Row>(
  client: QueryClient,
  list: List<Row>,
  owner: string,
  next: (pending: readonly Pending<Row>[]) => readonly Pending<Row>[],
) =>
  client.setQueryData<readonly Pending<Row>[]>(pendingKey(list, owner), (pending = []) =>
    next(pending),
  );

/**
 * Shows a change at once and saves it. Changes under way lie over the list: one that fails is taken
 * off again, alone, and its error is thrown; one that is saved becomes part of the list. Each
 * owner has a list of its own, so a late answer reaches no other.
 */
export async function changeRows<Row, Saved>(
  client: QueryClient,
  list: List<Row>,
  owner: string,
  { apply = (rows) => rows, save, settle, isIn, about, readsLater = false }: RowsChange<Row, Saved>,
): Promise<Saved> {
  const key = rowsKey(list, owner);
  // Two equal functions are still two changes.
  const own: Pending<Row>['apply'] = (rows) => apply(rows);
  const takeOff = () =>
    setPending(client, list, owner, (pending) => pending.filter((other) => other.apply !== own));

  setPending(client, list, owner, (pending) => [...pending, { apply: own }]);
  try {
    const saved = await save();
    // What is being read now may have been read before this was saved.
    const isBeingRead = client.isFetching({ queryKey: key }) > 0;
    await client.cancelQueries({ queryKey: key });
    const settled = (rows: Row[]) => (settle ? settle(apply(rows), saved) : apply(rows));
    notifyManager.batch(() => {
      showSaved(client, list, owner, { apply: settled, isIn, about });
      takeOff();
    });
    if (!readsLater || isBeingRead) void client.invalidateQueries({ queryKey: key });
    return saved;
  } catch (error) {
    takeOff();
    throw error;
  }
}

export interface KnownChange<Row> extends Partial<Lasting<Row>> {
  apply(rows: Row[]): Row[];
}

/** Shows what is known to be saved, without reading the list again. */
export function showSaved<Row>(
  client: QueryClient,
  list: List<Row>,
  owner: string,
  { apply, isIn, about }: KnownChange<Row>,
) {
  client.setQueriesData<Reading<Row>>(
    { queryKey: rowsKey(list, owner) },
    (read) => read && { ...read, rows: apply(read.rows) },
  );
  if (!about) return;
  const until = Date.now() + BEHIND_MS;
  setPending(client, list, owner, (pending) => {
    const isSaved = (other: Pending<Row>) => other.until !== undefined;
    return [
      ...pending.filter((other) => isSaved(other) && other.about !== about),
      ...(isIn ? [{ apply, isIn, about, until }] : []),
      // What is still under way was wanted later.
      ...pending.filter((other) => !isSaved(other)),
    ];
  });
}

/** Whether a list has something, as far as it has been read. */
export function hasRow(client: QueryClient, list: List<{ id: RowId }>, owner: string, id: RowId) {
  const pending = client.getQueryData<Pending<{ id: RowId }>[]>(pendingKey(list, owner)) ?? [];
  return client
    .getQueriesData<Reading<{ id: RowId }>>({ queryKey: rowsKey(list, owner) })
    .some(([, read]) =>
      withPending(read?.rows ?? [], pending).some((row) => String(row.id) === String(id)),
    );
}

/**
 * Shows what somebody chose with a switch, which saves by itself. It stays over the list until a reading says
 * the same, or the switch something else.
 */
export const showChoice = <Row>(
  client: QueryClient,
  list: List<Row>,
  owner: string,
  about: string,
  apply: (rows: Row[]) => Row[],
) =>
  showSaved(client, list, owner, {
    about,
    apply,
    isIn: (rows) => replaceEqualDeep(rows, apply(rows)) === rows,
  });

/** Takes off the saved changes that a reading has, or should have by now. */
export function settlePending<Row>(
  client: QueryClient,
  list: List<Row>,
  owner: string,
  rows: Row[],
) {
  const isSettled = ({ until, isIn }: Pending<Row>) =>
    until !== undefined && (until < Date.now() || isIn?.(rows) !== false);
  const pending = client.getQueryData<readonly Pending<Row>[]>(pendingKey(list, owner));
  if (!pending?.some(isSettled)) return;
  setPending(client, list, owner, (now) => now.filter((change) => !isSettled(change)));
}

/** As the database orders them, letter by letter. */
export const comparedTexts = (one: string, other: string): number =>
  one < other ? -1 : Number(one > other);

/** The library doesn't begin a first reading anew, though it may lack what changes meanwhile. */
export const firstReadings = <Row>(client: QueryClient, list: List<Row>, owner: string) =>
  Promise.allSettled(
    client
      .getQueryCache()
      .findAll({ queryKey: rowsKey(list, owner), predicate: ({ state }) => !state.data })
      .map(({ promise }) => promise),
  );

/** Brings in what changed of a list, or of each part that somebody sees. */
export async function refreshRows<Row>(
  client: QueryClient,
  list: List<Row>,
  owner: string,
  ids: readonly RowId[],
  readSome: (part?: string) => Promise<Row[]>,
): Promise<void> {
  const read = client.getQueryCache().findAll({ queryKey: rowsKey(list, owner) });
  await Promise.all(
    read.map((query) => {
      if (!query.isActive()) return query.invalidate();
      const part = query.queryKey[3] as string | undefined;
      return refreshPart(client, list, { owner, part }, ids, () => readSome(part));
    }),
  );
}

/** Those that are no longer there go, and new ones come first. */
async function refreshPart<Row>(
  client: QueryClient,
  list: List<Row>,
  { owner, part }: { owner: string; part: string | undefined },
  ids: readonly RowId[],
  readSome: () => Promise<Row[]>,
): Promise<void> {
  const queryKey = rowsKey(list, owner, part);
  const idOf = (row: Row) => String((row as { id?: RowId }).id);
  const session = sessionGeneration();
  const fresh = await readSome().catch(() => null);
  // A whole reading that is under way may have begun before the change.
  if (!fresh || client.isFetching({ queryKey }) > 0) {
    return client.invalidateQueries({ queryKey });
  }
  const changed = new Set(ids.map(String));
  const byId = new Map(fresh.map((row) => [idOf(row), row]));
  const read = client.getQueryData<Reading<Row>>(queryKey);
  if (!read) return;
  const known = new Set(read.rows.map(idOf));
  const kept = read.rows.flatMap((row) => {
    if (!changed.has(idOf(row))) return [row];
    return byId.get(idOf(row)) ?? [];
  });
  const added = fresh.filter((row) => changed.has(idOf(row)) && !known.has(idOf(row)));
  const now = [...added, ...kept];
  if (list.inOrder) now.sort(list.inOrder);
  client.setQueryData<Reading<Row>>(queryKey, { ...read, rows: now });
  // Nothing may come back to a device after its person has signed out.
  if (session === sessionGeneration()) list.memory?.save(owner, now);
  settlePending(client, list, owner, now);
}
