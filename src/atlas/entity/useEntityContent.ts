import { useMemo } from 'react';
import { useRows } from '../../backend/lists';
import { PROVISORIAS } from '../../backend/provisional/list';
import { useWindowEvents } from '../../backend/useWindowEvents';
import type { CarpetaDeEntidad } from '../../records/atlas';
import { type KnowledgeEntity, tipoDeEntidad } from '../../records/entity';
import type { Meeting } from '../../records/meeting';
import { useAtlasHost } from '../contexts';
import { provisionalTasksOfEntity } from './provisionalTasks';
import { type EntityTask, useDossier } from './useDossier';

const NONE_LEFT = { tareas: 0, hitos: 0 };

/** What hangs from an entity, as its page shows it. */
export function useEntityContent(entity: KnowledgeEntity) {
  const { workspaceId } = useAtlasHost();
  const { dossier, estado, recargar, leerMasTareas } = useDossier(workspaceId, entity);
  const { rows: provisional, refetch: readProvisional } = useRows(PROVISORIAS, workspaceId);
  useWindowEvents({ 'qv:ghost-tasks-changed': () => void readProvisional() });

  return useMemo(() => {
    const { tasks = [], meetings = [], carpeta = null } = dossier ?? {};
    const all: EntityTask[] = [
      ...provisionalTasksOfEntity(provisional, entity),
      // The server has what changed last first; nothing may jump away from under the pointer that changes it.
      ...tasks.filter(({ status }) => status !== 'cancelled').sort(newestFirst),
    ];
    return {
      dossier,
      estado,
      recargar,
      leerMasTareas,
      /** How many more there are than have been read. */
      quedan: dossier?.tasks_left ?? NONE_LEFT,
      carpeta,
      /** What was read of them is kept, and shown for this entity alone. */
      cargando: estado === 'cargando',
      tareas: all.filter((task) => !isMilestone(task)),
      hitos: all.filter(isMilestone),
      reuniones: latestFirst(
        tipoDeEntidad(entity) === 'project' ? withFolder(meetings, carpeta, workspaceId) : meetings,
      ),
    };
  }, [dossier, estado, recargar, leerMasTareas, provisional, entity, workspaceId]);
}

export type EntityContent = ReturnType<typeof useEntityContent>;

/** What is done, here or in a meeting. */
const isMilestone = ({ status, source_type }: EntityTask) =>
  status === 'completed' || source_type === 'recap_hito';

/** A project also has the recaps that lie in its folder. */
function withFolder(
  meetings: readonly Meeting[],
  carpeta: CarpetaDeEntidad | null,
  workspace_id: string,
): Meeting[] {
  const known = new Set(meetings.map(({ id }) => id));
  const inFolder = (carpeta?.recaps ?? [])
    .filter(({ id }) => !known.has(id))
    .map(({ id, nombre: name, fecha: date }) => ({
      id,
      name,
      date,
      workspace_id,
      parent_document_id: null,
    }));
  return [...meetings, ...inFolder];
}

const newestFirst = (a: EntityTask, b: EntityTask) =>
  (b.created_at ?? '').localeCompare(a.created_at ?? '');

const dateOf = ({ date, created_at }: Meeting) => date || created_at || '';

const latestFirst = (meetings: readonly Meeting[]) =>
  [...meetings].sort((a, b) => dateOf(b).localeCompare(dateOf(a)));
