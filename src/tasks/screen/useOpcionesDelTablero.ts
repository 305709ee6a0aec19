import { useMemo } from 'react';
import { isBoardWorkspaceKey } from '../../backend/calls/tasks';
import { esDeTipo, type TipoDeSelector } from '../../entities/picker/kinds';
import type { KnowledgeEntity } from '../../records/entity';
import { useTasksData } from './contexts';

/** What can be chosen for a task of somebody else's board; undefined for those of the own atlas. */
export function useOpcionesDelTablero(tipo: TipoDeSelector): KnowledgeEntity[] | undefined {
  const { clave, entidades } = useTasksData();
  const isForeign = isBoardWorkspaceKey(clave);
  return useMemo(
    () => (isForeign ? entidades.filter((entity) => esDeTipo(entity, tipo)) : undefined),
    [isForeign, entidades, tipo],
  );
}
