import { compararNombres, normalizarNombre } from '../records/names';
import type { EntradaDelPanel, PanelDeProyectos } from '../records/projectPanel';

/** A workstream has a name of its own beside that of its project. */
export const nombreDeEntrada = ({ frente, nombre = '' }: EntradaDelPanel) =>
  frente?.nombre || nombre;

export const claveDeEntrada = ({ id, frente }: EntradaDelPanel) => String(frente?.clave ?? id);

/** By its key, by its id, or by its name as old links have it. */
export function entradaPedida(
  { proyectos = [], abandonados = [] }: PanelDeProyectos,
  asked: string,
): EntradaDelPanel | null {
  const all = [...proyectos, ...abandonados];
  return (
    all.find((entry) => claveDeEntrada(entry) === asked) ??
    all.find(({ id }) => String(id) === asked) ??
    all.find((entry) => normalizarNombre(nombreDeEntrada(entry)) === normalizarNombre(asked)) ??
    null
  );
}

/** Those on which most time went first. */
export function gruposDelTablero({ proyectos = [] }: PanelDeProyectos) {
  const sorted = proyectos.toSorted(
    (a, b) =>
      (b.dedicacion_30d ?? 0) - (a.dedicacion_30d ?? 0) ||
      compararNombres(nombreDeEntrada(a), nombreDeEntrada(b)),
  );
  return {
    watchlists: sorted.filter(({ frente }) => frente),
    proyectos: sorted.filter(({ frente }) => !frente),
  };
}

/**
 * Each stretch of time once: a project that a watchlist follows has its time there. What was for a client or a person
 * is a project's time, too, so a watchlist of those has none of its own.
 */
export function sinRepetir({ proyectos = [] }: PanelDeProyectos): EntradaDelPanel[] {
  const followed = new Set<string>();
  const counted = proyectos.filter(({ frente }) => {
    const members = frente?.miembros ?? [];
    const isApart = members.every(
      ({ id, tipo = 'project' }) => tipo === 'project' && !followed.has(String(id)),
    );
    if (!frente || !isApart) return false;
    for (const { id } of members) followed.add(String(id));
    return true;
  });
  const projects = proyectos.filter(({ id, frente }) => !frente && !followed.has(String(id)));
  return [...counted, ...projects];
}

/** Where the week went, the longest first. */
export const repartoDeSemana = (entries: readonly EntradaDelPanel[]) =>
  entries
    .map((entry) => ({
      ...entry.desglose_30d,
      id: claveDeEntrada(entry),
      nombre: nombreDeEntrada(entry),
      minutos: entry.dedicacion_7d ?? 0,
    }))
    .sort((a, b) => b.minutos - a.minutos);

/** Keys in the order that somebody gave them; what is new comes first. */
export function enOrden<Item>(
  items: readonly Item[],
  order: readonly string[],
  keyOf: (item: Item) => string,
): Item[] {
  const place = new Map(order.map((key, index) => [key, index]));
  return items.toSorted((a, b) => (place.get(keyOf(a)) ?? -1) - (place.get(keyOf(b)) ?? -1));
}
