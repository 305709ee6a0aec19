import { useCallback, useState } from 'react';

const NONE: ReadonlySet<number> = new Set();

/** The recaps that are chosen together. */
export function useMarcados() {
  const [marcados, setMarcados] = useState(NONE);
  const marcar = useCallback(
    ({ id }: { id: number }) =>
      setMarcados((current) => {
        const next = new Set(current);
        if (!next.delete(id)) next.add(id);
        return next;
      }),
    [],
  );
  const limpiar = useCallback(() => setMarcados(NONE), []);
  return { marcados, marcar, limpiar };
}
