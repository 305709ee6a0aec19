import { useMemo, useState } from 'react';

/** A line that today's note is to take in. */
export interface LineaDelDia {
  texto: string;
  id: number;
}

/** Lines wait here, in the order in which they were written, until the note has them. */
export function useLineasDelDia(workspaceId: string | null) {
  const [lineas, setLineas] = useState<(LineaDelDia & { workspaceId: string | null })[]>([]);
  const siguiente = lineas.find((linea) => linea.workspaceId === workspaceId) ?? null;
  const acciones = useMemo(
    () => ({
      anotar: (texto: string) =>
        setLineas((waiting) => [...waiting, { texto, id: nextId(), workspaceId }]),
      anotada: () => setLineas((waiting) => waiting.filter((linea) => linea !== siguiente)),
    }),
    [workspaceId, siguiente],
  );
  return { siguiente, ...acciones };
}

let last = 0;
/** The current time, or a little more where two lines come at once. */
const nextId = () => {
  last = Math.max(Date.now(), last + 1);
  return last;
};
