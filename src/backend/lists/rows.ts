import { notifyManager, type QueryClient } from '@tanstack/react-query';
import type { DataKind } from '../dataChanged';
import type { RowId, RowsEvent } from '../events';

/** A list of a workspace: how it is read, and what says that it changed elsewhere. */
export interface List<Row> {
  name: string;
  read(workspaceId: string, token: string | null): Promise<Row[]>;
  /** Reads only these, where others changed a few rows of a long list. */
  readSome?(workspaceId: string, token: string | null, ids: readonly RowId[]): Promise<Row[]>;
  /** How many rows it reads at most. With as many there may be more. */
  most?: number;
  event?: RowsEvent;
  kind?: DataKind;
  /** Shows the list as it last was while it is being read. */
  memory?: ListMemory<Row>;
}

export interface ListMemory<Row> {
  load(workspaceId: string): { rows: Row[]; at: number } | null;
  save(workspaceId: string, rows: Row[]): void;
}

/** What a change makes of the list, and how it is saved. */
export interface RowsChange<Row, Saved = unknown> extends Partial<Lasting<Row>> {
  apply(rows: Row[]): Row[];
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
  apply: RowsChange<Row>['apply'];
  until?: number;
}

/** Nothing is behind for so long. */
const BEHIND_MS = 30_000;

export const rowsKey = (list: { name: string }, workspaceId: string) =>
  ['rows', list.name, workspaceId] as const;

export const pendingKey = (list: { name: string }, workspaceId: string) =>
  ['rows under way', list.name, workspaceId] as const;

export const withPending = <Row>(rows: Row[], pending: readonly Pending<Row>[]): Row[] =>
  pending.reduce((changed, { apply }) => apply(changed), rows);

const setPending = <Row>(
  client: QueryClient,
  list: List<Row>,
  workspaceId: string,
  next: (pending: readonly Pending<Row>[]) => readonly Pending<Row>[],
) =>
  client.setQueryData<readonly Pending<Row>[]>(pendingKey(list, workspaceId), (pending = []) =>
    next(pending),
  );

/**
 * Shows a change at once and saves it. Changes under way lie over the list: one that fails is taken
 * off again, alone, and its error is thrown; one that is saved becomes part of the list. Each
 * workspace has a list of its own, so a late answer reaches no other.
 */
export async function changeRows<Row, Saved>(
  client: QueryClient,
  list: List<Row>,
  workspaceId: string,
  { apply, save, settle, isIn, about, readsLater = false }: RowsChange<Row, Saved>,
): Promise<Saved> {
  const key = rowsKey(list, workspaceId);
  // Two equal functions are still two changes.
  const own: Pending<Row>['apply'] = (rows) => apply(rows);
  const takeOff = () =>
    setPending(client, list, workspaceId, (pending) =>
      pending.filter((other) => other.apply !== own),
    );

  setPending(client, list, workspaceId, (pending) => [...pending, { apply: own }]);
  try {
    const saved = await save();
    // What is being read now may have been read before this was saved.
    const isBeingRead = client.isFetching({ queryKey: key }) > 0;
    await client.cancelQueries({ queryKey: key });
    const settled = (rows: Row[]) => (settle ? settle(apply(rows), saved) : apply(rows));
    notifyManager.batch(() => {
      showSaved(client, list, workspaceId, { apply: settled, isIn, about });
      takeOff();
    });
    if (!readsLater || isBeingRead) void client.invalidateQueries({ queryKey: key });
    return saved;
  } catch (error) {
    takeOff();
    throw error;
  }
}

/** Shows what is known to be saved, without reading the list again. */
export function showSaved<Row>(
  client: QueryClient,
  list: List<Row>,
  workspaceId: string,
  { apply, isIn, about }: Omit<RowsChange<Row>, 'save' | 'settle'>,
) {
  client.setQueryData<Row[]>(rowsKey(list, workspaceId), (rows) => rows && apply(rows));
  if (!about) return;
  const until = Date.now() + BEHIND_MS;
  setPending(client, list, workspaceId, (pending) => [
    ...pending.filter((other) => other.about !== about),
    ...(isIn ? [{ apply, isIn, about, until }] : []),
  ]);
}

/** Takes off the saved changes that a reading has, or should have by now. */
export function settlePending<Row>(
  client: QueryClient,
  list: List<Row>,
  workspaceId: string,
  rows: Row[],
) {
  const isSettled = ({ until, isIn }: Pending<Row>) =>
    until !== undefined && (until < Date.now() || isIn?.(rows) !== false);
  const pending = client.getQueryData<readonly Pending<Row>[]>(pendingKey(list, workspaceId));
  if (!pending?.some(isSettled)) return;
  setPending(client, list, workspaceId, (now) => now.filter((change) => !isSettled(change)));
}

/** Brings in what changed of a list: those that are no longer there go, and new ones come first. */
export async function refreshRows<Row>(
  client: QueryClient,
  list: List<Row>,
  workspaceId: string,
  ids: readonly RowId[],
  readSome: () => Promise<Row[]>,
): Promise<void> {
  const queryKey = rowsKey(list, workspaceId);
  const idOf = (row: Row) => String((row as { id?: RowId }).id);
  const fresh = await readSome().catch(() => null);
  // A whole reading that is under way may have begun before the change.
  if (!fresh || client.isFetching({ queryKey }) > 0) {
    return client.invalidateQueries({ queryKey });
  }
  const changed = new Set(ids.map(String));
  const byId = new Map(fresh.map((row) => [idOf(row), row]));
  const rows = client.getQueryData<Row[]>(queryKey);
  if (!rows) return;
  const known = new Set(rows.map(idOf));
  const kept = rows.flatMap((row) => {
    if (!changed.has(idOf(row))) return [row];
    return byId.get(idOf(row)) ?? [];
  });
  const added = fresh.filter((row) => changed.has(idOf(row)) && !known.has(idOf(row)));
  const now = [...added, ...kept];
  client.setQueryData<Row[]>(queryKey, now);
  settlePending(client, list, workspaceId, now);
}
