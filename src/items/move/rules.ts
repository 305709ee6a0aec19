import { rowIdOf } from '../../backend/events';
import { compararNombres } from '../../records/names';
import type { PanelDeProyectos } from '../../records/projectPanel';

type Id = number | string;

export type Proyecto = { id: Id; nombre: string };

/** A project that an item belongs to. One that ClickUp or Jira keeps is never left. */
export type ProyectoActual = Proyecto & { bloqueado?: boolean };

/** Where an item can be filed: a project, a workstream of several, or an entity of the atlas. */
export type DestinoDeMover = {
  /** Names it among the others. */
  clave: string;
  /** "workstream", "proyecto", or a type of the atlas. */
  tipo: string;
  id: Id;
  nombre: string;
  proyectos: Proyecto[];
};

export type MoveDecision = {
  accion: 'nada' | 'sumar' | 'preguntar';
  /** The projects that it would join, and those that it would leave. */
  sumar: Proyecto[];
  sacar: Proyecto[];
  opciones: ModoDeMover[];
};

export type ModoDeMover = 'mover' | 'sumar';

const has = (list: readonly { id: Id }[], { id }: { id: Id }) =>
  list.some((other) => String(other.id) === String(id));

/**
 * What filing an item under another destination comes to. It is only worth a question where moving
 * and adding lead to different places. `desde` are the projects that it is being moved out of.
 */
export function decidirMoverOSumar(
  actuales: readonly ProyectoActual[],
  { proyectos }: Pick<DestinoDeMover, 'proyectos'>,
  { desde }: { desde?: readonly Id[] | null } = {},
): MoveDecision {
  const leaves = desde
    ? actuales.filter(({ id }) => desde.map(String).includes(String(id)))
    : actuales;
  const sumar = proyectos.filter((project) => !has(actuales, project));
  const sacar = leaves.filter((project) => !project.bloqueado && !has(proyectos, project));
  if (sacar.length > 0) {
    const opciones: ModoDeMover[] = sumar.length > 0 ? ['mover', 'sumar'] : ['mover'];
    return { accion: 'preguntar', sumar, sacar, opciones };
  }
  return sumar.length > 0
    ? { accion: 'sumar', sumar, sacar, opciones: ['sumar'] }
    : { accion: 'nada', sumar, sacar, opciones: [] };
}

/** The projects of an item after a move. */
export function aplicarMoverOSumar<Item extends { id: Id }>(
  actuales: readonly Item[],
  { sacar, sumar }: { sacar: readonly { id: Id }[]; sumar: readonly Item[] },
): Item[] {
  const kept = actuales.filter((project) => !has(sacar, project));
  return [...kept, ...sumar.filter((project) => !has(kept, project))];
}

/** All that the destination stands for is what the item is being moved out of. */
export const esElOrigen = (
  { proyectos }: Pick<DestinoDeMover, 'proyectos'>,
  desde: readonly Id[] | null | undefined,
): boolean =>
  Boolean(desde?.length) &&
  proyectos.length > 0 &&
  proyectos.every(({ id }) => desde?.map(String).includes(String(id)));

/** "Portal, Sitio +2" */
export function nombresDeProyectos(projects: readonly { nombre?: string }[]): string {
  const names = projects.map(({ nombre }) => nombre).filter(Boolean);
  const shown = names.slice(0, 2).join(', ');
  return names.length > 2 ? `${shown} +${names.length - 2}` : shown;
}

export type Frente = { clave: string; id: Id; nombre: string; ids: Id[] };

/** The workstreams of the project panel, with the projects that each is made of. */
export function frentesDelPanel({ proyectos = [], abandonados = [] }: PanelDeProyectos): Frente[] {
  return [...proyectos, ...abandonados].flatMap(({ id, nombre = '', frente }) => {
    if (!frente) return [];
    const members = (frente.miembros ?? []).filter(({ tipo }) => !tipo || tipo === 'project');
    return {
      clave: String(frente.clave ?? id),
      id,
      nombre: frente.nombre || nombre,
      ids: frente.origen === 'proyecto' ? [id] : members.map((member) => member.id),
    };
  });
}

/** Workstreams first. Two of the same projects, or a project that is one by itself, stand there once. */
export function opcionesDeDestino({
  proyectos,
  frentes,
}: {
  proyectos: readonly Proyecto[];
  frentes: readonly Frente[];
}): DestinoDeMover[] {
  const nameOf = new Map(proyectos.map(({ id, nombre }) => [String(id), nombre]));
  const listed = new Map<string, DestinoDeMover>();
  const add = (ids: readonly Id[], destination: Omit<DestinoDeMover, 'proyectos'>) => {
    const own = [...new Set(ids.map(String))];
    const signature = own.sort().join(',');
    if (!signature || listed.has(signature)) return;
    const members = own.map((id) => ({ id: rowIdOf(id), nombre: nameOf.get(id) ?? '' }));
    listed.set(signature, { ...destination, proyectos: members });
  };
  for (const { clave, id, nombre, ids } of frentes) {
    add(ids, { clave: `w:${clave}`, tipo: 'workstream', id, nombre });
  }
  const byName = [...proyectos].sort((a, b) => compararNombres(a.nombre, b.nombre));
  for (const { id, nombre } of byName) {
    add([id], { clave: `p:${id}`, tipo: 'proyecto', id, nombre });
  }
  return [...listed.values()];
}
