import { notifyManager, type QueryClient } from '@tanstack/react-query';
import type { DataKind } from '../dataChanged';
import type { RowsEvent } from '../events';

/** A list of a workspace: how it is read, and what says that it changed elsewhere. */
export interface List<Row> {
  name: string;
  read(workspaceId: string, token: string | null): Promise<Row[]>;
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
export interface RowsChange<Row, Saved = unknown> {
  apply(rows: Row[]): Row[];
  save(): Promise<Saved>;
  /** Where the server's answer says more than `apply` knew: the id of a new row, say. */
  settle?(rows: Row[], saved: Saved): Row[];
}

export const rowsKey = (list: { name: string }, workspaceId: string) =>
  ['rows', list.name, workspaceId] as const;

export const pendingKey = (list: { name: string }, workspaceId: string) =>
  ['rows under way', list.name, workspaceId] as const;

type Apply<Row> = RowsChange<Row>['apply'];

export const withPending = <Row>(rows: Row[], pending: readonly Apply<Row>[]): Row[] =>
  pending.reduce((changed, apply) => apply(changed), rows);

/**
 * Shows a change at once and saves it. Changes under way lie over the list: one that fails is taken
 * off again, alone, and its error is thrown; one that is saved becomes part of the list. Each
 * workspace has a list of its own, so a late answer reaches no other.
 */
export async function changeRows<Row, Saved>(
  client: QueryClient,
  list: List<Row>,
  workspaceId: string,
  { apply, save, settle }: RowsChange<Row, Saved>,
): Promise<Saved> {
  const key = rowsKey(list, workspaceId);
  const setPending = (next: (pending: readonly Apply<Row>[]) => readonly Apply<Row>[]) =>
    client.setQueryData<readonly Apply<Row>[]>(pendingKey(list, workspaceId), (pending = []) =>
      next(pending),
    );
  // Two equal functions are still two changes.
  const own: Apply<Row> = (rows) => apply(rows);
  const takeOff = () => setPending((pending) => pending.filter((other) => other !== own));

  setPending((pending) => [...pending, own]);
  try {
    const saved = await save();
    // What is being read now may have been read before this was saved.
    await client.cancelQueries({ queryKey: key });
    notifyManager.batch(() => {
      client.setQueryData<Row[]>(key, (rows) => {
        if (!rows) return rows;
        return settle ? settle(apply(rows), saved) : apply(rows);
      });
      takeOff();
    });
    void client.invalidateQueries({ queryKey: key });
    return saved;
  } catch (error) {
    takeOff();
    throw error;
  }
}

/** Shows what is known to be saved without reading the list again. */
export const showSaved = <Row>(
  client: QueryClient,
  list: List<Row>,
  workspaceId: string,
  apply: Apply<Row>,
) => client.setQueryData<Row[]>(rowsKey(list, workspaceId), (rows) => rows && apply(rows));
