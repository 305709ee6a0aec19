import { useCallback, useState } from 'react';
import { toggledIn } from '../../records/toggled';

const NONE: ReadonlySet<number> = new Set();

/** The recaps that are chosen together. */
export function useMarcados() {
  const [marcados, setMarcados] = useState(NONE);
  const marcar = useCallback(
    ({ id }: { id: number }) => setMarcados((current) => toggledIn(current, id)),
    [],
  );
  const limpiar = useCallback(() => setMarcados(NONE), []);
  return { marcados, marcar, limpiar };
}
