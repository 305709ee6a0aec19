import { useCallback, useEffect, useState } from 'react';
import { ENTITIES, TASKS, useRows } from '../../../backend/lists';
import { PROVISORIAS } from '../../../backend/provisional/list';
import { useWindowEvents } from '../../../backend/useWindowEvents';
import { writeJson } from '../../../platform/storage';
import { PASOS } from './pasos';

const KEY = 'qv_onboarding_tour_steps_v1';

/** The steps that are done: those that somebody has ticked off, and those that the workspace tells of. */
export function useHechos(workspaceId: string | null) {
  const [hechos, setHechos] = useState<ReadonlySet<string>>(new Set());
  const marcar = useCallback(
    (...ids: string[]) =>
      setHechos((done) => (ids.every((id) => done.has(id)) ? done : new Set([...done, ...ids]))),
    [],
  );
  useEffect(() => void writeJson(KEY, [...hechos]), [hechos]);

  const { hayTareas, hayConFecha, hayPersonas } = useLoQueHay(workspaceId);
  useEffect(() => {
    if (hayTareas) marcar('daily', 'intelligence', 'tasks');
    if (hayConFecha) marcar('calendar');
    if (hayPersonas) marcar('person');
  }, [hayTareas, hayConFecha, hayPersonas, marcar]);
  useWindowEvents(
    Object.fromEntries(
      PASOS.flatMap(({ id, autoEvent }) => (autoEvent ? [[autoEvent, () => marcar(id)]] : [])),
    ),
  );
  return { hechos, marcar };
}

function useLoQueHay(workspaceId: string | null) {
  const { rows: tareas } = useRows(TASKS, workspaceId);
  const { rows: provisorias, refetch } = useRows(PROVISORIAS, workspaceId);
  const { rows: entidades } = useRows(ENTITIES, workspaceId);
  useWindowEvents({ 'qv:ghost-tasks-changed': () => void refetch() });
  return {
    hayTareas: tareas.length + provisorias.length > 0,
    // The task that people take to a day here still is a line of their note.
    hayConFecha: [...tareas, ...provisorias].some(
      ({ due_date, urgency = 'sin_fecha' }) => Boolean(due_date) || urgency !== 'sin_fecha',
    ),
    // Everybody is a person of their own atlas from the start.
    hayPersonas: entidades.some(({ type, es_yo }) => type === 'person' && !es_yo),
  };
}
