import { useCallback, useEffect, useMemo, useRef, useState } from 'react';
import type { RowId } from '../../../backend/events';

export type Trabajo<Datos = object> = {
  status: 'generating' | 'done' | 'error';
  /** What it works on, where that has an id. */
  id?: RowId;
} & Datos;

/** How long the notice of a finished job stays, in milliseconds; without one, until it is closed. */
interface Duracion {
  done?: number;
  error: number;
}

/** One kind of job in the background: the last one, until its notice goes. */
export function useTrabajo<Datos extends object>({ done, error }: Duracion) {
  const [trabajo, setTrabajo] = useState<Trabajo<Datos> | null>(null);
  // Two events may come before the next drawing.
  const latest = useRef(trabajo);
  const clearing = useRef<ReturnType<typeof setTimeout>>(undefined);

  const show = useCallback((next: Trabajo<Datos> | null, duration?: number) => {
    clearTimeout(clearing.current);
    latest.current = next;
    setTrabajo(next);
    if (duration !== undefined) clearing.current = setTimeout(() => show(null), duration);
  }, []);

  useEffect(() => () => clearTimeout(clearing.current), []);

  return useMemo(
    () => ({
      trabajo,
      empezar: (datos: Datos & { id?: RowId }) => show({ status: 'generating', ...datos }),
      /**
       * Nothing changes when the notice is gone, or is already that of another job. What must not be missed stays until
       * it is closed.
       */
      terminar(
        status: 'done' | 'error',
        { id, ...cambios }: Partial<Datos> & { id?: RowId } = {},
        stays = false,
      ) {
        const current = latest.current;
        if (!current || String(current.id) !== String(id)) return;
        const duration = status === 'done' ? done : error;
        show({ ...current, ...cambios, status }, stays ? undefined : duration);
      },
      cerrar: () => show(null),
    }),
    [trabajo, show, done, error],
  );
}
