import { useQueryClient } from '@tanstack/react-query';
import { useCallback, useMemo, useState } from 'react';
import { eventBus } from '../../backend/events';
import { changeRows } from '../../backend/lists';
import { useAuth } from '../../backend/session';
import { messageOf } from '../../platform/messageOf';
import type { RecapLeftovers } from '../../records/actionItem';
import { textoDeFallo } from '../../ui/textoDeError';
import { LEFTOVERS } from './leftovers';
import { readSoon } from './useLeftovers';

type Token = string | null;

/** Shows a change of what a recap left behind, saves it, and takes it back alone where that fails. */
export interface LeftoversChange<Saved> {
  recapId: string;
  /** Marks what is being changed until it is saved. */
  about: string;
  apply: (leftovers: RecapLeftovers) => RecapLeftovers;
  save: (token: Token) => Promise<Saved>;
  settle?: (leftovers: RecapLeftovers, saved: Saved) => RecapLeftovers;
  /** The task that it changes, or makes. */
  task?: (saved: Saved) => number | null | undefined;
}

export function useLeftoversChange(workspaceId: string) {
  const client = useQueryClient();
  const { getToken } = useAuth();
  const [busy, setBusy] = useState<readonly string[]>([]);
  const [error, setError] = useState<string | null>(null);

  const change = useCallback(
    async <Saved>({
      recapId,
      about,
      apply,
      save,
      settle,
      task,
    }: LeftoversChange<Saved>): Promise<boolean> => {
      setBusy((ids) => [...ids, about]);
      try {
        const saved = await changeRows(client, LEFTOVERS, recapId, {
          apply: (rows) => rows.map(apply),
          save: () => save(getToken()),
          settle: (rows, answer) => (settle ? rows.map((row) => settle(row, answer)) : rows),
          readsLater: true,
        });
        const id = task?.(saved);
        if (task) eventBus.emit('tasks:updated', { workspaceId, filas: id ? [id] : null });
        return true;
      } catch (failure) {
        console.error('[accionables]', about, failure);
        setError(textoDeFallo(messageOf(failure)));
        return false;
      } finally {
        setBusy((ids) => withoutOne(ids, about));
        readSoon(client, recapId);
      }
    },
    [client, workspaceId, getToken],
  );
  /** What went wrong stands until somebody does the next thing. */
  const forgetError = useCallback(() => setError(null), []);
  return { change, error, forgetError, ocupadas: useMemo(() => new Set(busy), [busy]) };
}

/** The same may be changed twice at once. */
function withoutOne(ids: readonly string[], id: string): string[] {
  const at = ids.indexOf(id);
  return ids.filter((_, index) => index !== at);
}
