import { useEffect, useState, useSyncExternalStore } from 'react';
import type { SugerenciaOrden } from '../day/extensions';
import { useLineas } from '../lines/context';
import { useActiveNote, useDailyScreen } from '../screen/context';
import { sugerirOrden } from './medirNota';
import { huellaDe, leerCopia, noSeOfrece } from './stored';

const RESTS_FOR = 3_000;
const NEVER = () => () => {};

/**
 * Whether the active day could do with some order, or can have its old one back. `changes` counts what changed the
 * stored copies.
 */
export function useSugerenciaDeOrden(changes: number): SugerenciaOrden | null {
  const { workspaceId, isReadOnly, activeDate } = useDailyScreen();
  const { lines } = useLineas();
  const day = useActiveNote();
  const isClosed = useSyncExternalStore(day?.subscribe ?? NEVER, () =>
    Boolean(day?.getView().closed_at),
  );
  const isOpen = day && !isClosed && !isReadOnly;
  const own = day && lines.of(day);
  const text = useSyncExternalStore(own?.subscribe ?? NEVER, () => own?.getView().text ?? '');
  const [found, setFound] = useState<SugerenciaOrden | null>(null);

  // biome-ignore lint/correctness/useExhaustiveDependencies: see `changes`.
  useEffect(() => {
    if (!isOpen || !activeDate) return setFound(null);
    const date = activeDate;
    if (leerCopia(workspaceId, date)?.huella === huellaDe(text)) {
      return setFound({ date, estado: 'hecho' });
    }
    const level = noSeOfrece(workspaceId, date) ? 'no' : sugerirOrden(text);
    // An offer stays while somebody writes on.
    setFound((before) => (level !== 'no' && before?.estado === 'idle' ? before : null));
    if (level === 'no') return;
    const destacada = level === 'sugerida';
    const timer = setTimeout(() => setFound({ date, estado: 'idle', destacada }), RESTS_FOR);
    return () => clearTimeout(timer);
  }, [workspaceId, activeDate, text, isOpen, changes]);
  return found?.date === activeDate ? found : null;
}
