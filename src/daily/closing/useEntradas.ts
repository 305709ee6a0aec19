import { useEffect, useMemo, useState } from 'react';
import { isTextEntry } from '../../ui/textEntry';
import type { Entrada, TipoDeRevision } from './revision';

const MOST_STEPS = 30;

interface Estado {
  entradas: readonly Entrada[];
  /** As they were before the last changes, the newest last. */
  antes: readonly (readonly Entrada[])[];
}

export type CambiosDeEntradas = ReturnType<typeof changesOf>;

/** The entries of a review while somebody goes through them. Whole changes can be undone with Command-Z. */
export function useEntradas(iniciales: readonly Entrada[] | undefined) {
  const [{ entradas, antes }, setEstado] = useState<Estado>({ entradas: [], antes: [] });
  // They come once. What was done to them since stays, whatever happens outside.
  const [primeras, setPrimeras] = useState<readonly Entrada[]>();
  if (iniciales && !primeras) {
    setPrimeras(iniciales);
    setEstado({ entradas: iniciales, antes });
  }
  const cambios = useMemo(() => changesOf(setEstado), []);

  useEffect(() => {
    const undo = (event: KeyboardEvent) => {
      const isUndo = event.key.toLowerCase() === 'z' && (event.metaKey || event.ctrlKey);
      // A field that is being written in has steps of its own.
      if (!isUndo || event.shiftKey || isTextEntry(document.activeElement)) return;
      event.preventDefault();
      setEstado(undone);
    };
    window.addEventListener('keydown', undo);
    return () => window.removeEventListener('keydown', undo);
  }, []);
  return { entradas, cambios, hayCambios: primeras !== undefined && entradas !== primeras };
}

export const changed = (estado: Estado, entradas: readonly Entrada[]): Estado => ({
  entradas,
  antes: [...estado.antes, estado.entradas].slice(-MOST_STEPS),
});

export const undone = (estado: Estado): Estado => {
  const last = estado.antes.at(-1);
  return last ? { entradas: last, antes: estado.antes.slice(0, -1) } : estado;
};

function changesOf(set: (next: (estado: Estado) => Estado) => void) {
  const put =
    (ids: readonly number[], change: Partial<Entrada>) => (entradas: readonly Entrada[]) =>
      entradas.map((each) => (ids.includes(each.id) ? { ...each, ...change } : each));
  return {
    escribirTitulo: (id: number, title: string) =>
      set((estado) => ({ ...estado, entradas: put([id], { title })(estado.entradas) })),
    cambiar: (id: number, change: Partial<Entrada>) =>
      set((estado) => changed(estado, put([id], change)(estado.entradas))),
    elegir: (ids: readonly number[], selected: boolean) =>
      set((estado) => changed(estado, put(ids, { selected })(estado.entradas))),
    /** It goes to the end of the others of its new kind. */
    cambiarTipo: (id: number, tipo: TipoDeRevision) =>
      set((estado) => {
        const moved = estado.entradas.filter((each) => each.id === id);
        const others = estado.entradas.filter((each) => each.id !== id);
        return changed(estado, [...others, ...moved.map((each) => ({ ...each, tipo }))]);
      }),
  };
}
