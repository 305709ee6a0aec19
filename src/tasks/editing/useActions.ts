import { useMemo } from 'react';
import type { LugarDeTareas } from '../../taskPieces/scope';
import type { TaskStore } from '../store/types';
import type { ProvisionalStore } from '../store/useGhostTasks';
import { type CreateActions, useCreateActions } from './useCreateActions';
import { type FieldActions, useFieldActions } from './useFieldActions';
import { type LinkActions, useLinkActions } from './useLinkActions';
import { type ProvisionalActions, useProvisionalActions } from './useProvisionalActions';

/** Every change that a task can take. Each shows at once and tells of its own failure. */
export type TaskActions = FieldActions & LinkActions & CreateActions & ProvisionalActions;

interface Options {
  store: TaskStore;
  provisorias: ProvisionalStore;
  workspaceId: string;
  alcance: LugarDeTareas | null;
  /** The own board with conditions that is open. */
  tablero?: LugarDeTareas | null;
}

/** They stay the same whatever happens to the tasks. */
export function useActions({
  store,
  provisorias,
  workspaceId,
  alcance,
  tablero = null,
}: Options): TaskActions {
  const fields = useFieldActions(store);
  const links = useLinkActions(store, store.clave);
  const creation = useCreateActions(store, alcance, tablero);
  const ofTasks = useMemo(() => ({ ...fields, ...links, ...creation }), [fields, links, creation]);
  const alike = useProvisionalActions(provisorias, workspaceId, ofTasks);
  return useMemo(() => ({ ...ofTasks, ...alike }), [ofTasks, alike]);
}
