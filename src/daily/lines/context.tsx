import {
  createContext,
  type ReactNode,
  useContext,
  useEffect,
  useMemo,
  useState,
  useSyncExternalStore,
} from 'react';
import { ENTITIES, useRows } from '../../backend/lists';
import { actualizarProvisorias } from '../../backend/provisional';
import { useAuth } from '../../backend/session';
import { sendWindowEvent } from '../../backend/windowEvents';
import type { KnowledgeEntity } from '../../records/entity';
import { knownNamesOf } from '../../records/lines/names';
import { normalizarNombre } from '../../records/names';
import { useDailyScreen } from '../screen/context';
import type { DayNote } from '../store/DayNote';
import type { DayLines } from './DayLines';
import { LinesStore } from './LinesStore';
import { type EstadosDelDia, useLineStates } from './lineStates';

interface Lineas {
  lines: LinesStore;
  /** What became of the marked lines of a day. */
  estadosDe: (date: string) => EstadosDelDia;
  entidades: readonly KnowledgeEntity[];
  /** Whether the atlas has somebody or something of that name that a task can hang from. */
  esConocida: (name: string) => boolean;
}

const LineasContext = createContext<Lineas | null>(null);

export function useLineas(): Lineas {
  const value = useContext(LineasContext);
  if (!value) throw new Error('This is a part of the daily notes');
  return value;
}

/** As many days as are likely to be seen, and the active one. */
const DAYS_WITH_STATES = 14;

/** Reads the lines of the days inside, and knows what became of them. */
export function LineasDelDiario({ children }: { children: ReactNode }) {
  const { workspaceId, store, isReadOnly, isMonthFirst, activeDate } = useDailyScreen();
  const { getToken } = useAuth();
  const { days } = useSyncExternalStore(store.subscribe, store.getView);
  const { rows: entidades } = useRows(ENTITIES, workspaceId);
  const known = useMemo(() => knownNamesOf(entidades), [entidades]);
  const [lines] = useState(
    () => new LinesStore({ workspaceId, getToken, isReadOnly }, { known, isMonthFirst }),
  );
  useEffect(() => lines.readBy({ known, isMonthFirst }), [lines, known, isMonthFirst]);

  const recent = days.slice(0, DAYS_WITH_STATES).map(({ date }) => date);
  const isOlder = activeDate !== null && !recent.includes(activeDate);
  const estadosDe = useLineStates(workspaceId, isOlder ? [activeDate, ...recent] : recent);

  // Notes may have changed without this device.
  useEffect(() => {
    if (isReadOnly) return;
    actualizarProvisorias(workspaceId, getToken())
      .then((changed) => changed > 0 && sendWindowEvent('qv:ghost-tasks-changed'))
      .catch((error) => console.warn('[DailyNotes] lines:', error));
  }, [workspaceId, isReadOnly, getToken]);

  const value = useMemo((): Lineas => {
    const { people, orgs, projects } = known;
    const names = new Set([...people, ...orgs, ...projects].map(normalizarNombre));
    const esConocida = (name: string) => names.has(normalizarNombre(name));
    return { lines, estadosDe, entidades, esConocida };
  }, [lines, estadosDe, entidades, known]);
  return <LineasContext value={value}>{children}</LineasContext>;
}

/** What the lines of a day seem to be, followed for as long as it is shown. */
export function useDayLines(day: DayNote): ReturnType<DayLines['getView']> {
  const { lines } = useLineas();
  const own = lines.of(day);
  useEffect(() => own.open(), [own]);
  return useSyncExternalStore(own.subscribe, own.getView);
}
