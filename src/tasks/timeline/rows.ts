import { traducir } from '../../i18n';
import type { Dimension, Subnivel } from '../../records/board';
import { compararNombres } from '../../records/names';
import type { ScreenTask } from '../../records/task';
import { relacionadas } from '../../records/taskRelations';
import { SIN_GRUPO } from '../model/vocabulary';
import type { ColumnaDeVista } from '../views/columns';
import { type TaskSpan, tramoDeTarea, unirTramos } from './spans';

/** One column of the view, as a band of rows. */
export interface FilaDeTimeline {
  col: ColumnaDeVista;
  grupos: GrupoDeTimeline[];
  sinFecha: number;
  tramo: TaskSpan | null;
  /** Also over closed work that isn't listed; null where there is none. */
  tramoTotal: TaskSpan | null;
}

export interface GrupoDeTimeline {
  id: string;
  /** Null where rows aren't split. */
  nombre: string | null;
  /** Nobody said that these are this person's tasks. */
  supuesto: boolean;
  items: ItemDeTimeline[];
  tramo: TaskSpan | null;
  tramoTotal: TaskSpan | null;
}

export interface ItemDeTimeline {
  task: ScreenTask;
  tramo: TaskSpan | null;
}

/** The group of a row that isn't split, and the one of tasks without an entity of its kind. */
export const TODO = '__todo__';
export const SIN = '__sin__';

export interface EntidadDeNivel {
  id: string;
  nombre: string | null;
  /** False for a person who is only guessed. */
  declarado: boolean;
}

/** Who has the task in charge: whoever it was given to, or else the only person it is about. */
export function responsableDeTarea(task: ScreenTask): EntidadDeNivel | null {
  const people = relacionadas(task, 'persona');
  const { assignee_entity_id: assignee } = task;
  if (assignee) {
    const known = people.find(({ id }) => String(id) === String(assignee));
    return { id: String(assignee), nombre: known?.name ?? null, declarado: true };
  }
  const [only, ...others] = people;
  if (!only || others.length > 0) return null;
  return { id: String(only.id), nombre: only.name, declarado: false };
}

function entidadesPorNivel(task: ScreenTask, nivel: Dimension): EntidadDeNivel[] {
  if (nivel === 'persona') return [responsableDeTarea(task) ?? []].flat();
  return relacionadas(task, nivel).map(({ id, name }) => ({
    id: String(id),
    nombre: name,
    declarado: true,
  }));
}

/** How far closed work reaches that isn't listed, by column and by group. */
interface TramosOcultos {
  porCol: Map<string, TaskSpan>;
  porGrupo: Map<string, TaskSpan>;
}

const claveDeGrupo = (col: string, grupo: string) => `${col}|${grupo}`;

export function tramosOcultosPorFila(
  tasks: Iterable<ScreenTask>,
  nivel: Dimension,
  subgrupo: Subnivel,
): TramosOcultos {
  const hidden: TramosOcultos = { porCol: new Map(), porGrupo: new Map() };
  const widen = (spans: Map<string, TaskSpan>, key: string, tramo: TaskSpan) => {
    spans.set(key, unirTramos([spans.get(key), tramo]) ?? tramo);
  };
  const idsOf = (task: ScreenTask, dimension: Dimension, none: string) => {
    const ids = relacionadas(task, dimension).map(({ id }) => String(id));
    return ids.length > 0 ? ids : [none];
  };
  for (const task of tasks) {
    const tramo = tramoDeTarea(task);
    if (!tramo) continue;
    const groups = gruposDeTarea(task, subgrupo).map(({ id }) => id);
    for (const col of idsOf(task, nivel, SIN_GRUPO[nivel].id)) {
      widen(hidden.porCol, col, tramo);
      for (const group of groups) widen(hidden.porGrupo, claveDeGrupo(col, group), tramo);
    }
  }
  return hidden;
}

function gruposDeTarea(task: ScreenTask, subgrupo: Subnivel): EntidadDeNivel[] {
  if (subgrupo === 'ninguno') return [{ id: TODO, nombre: null, declarado: true }];
  const entities = entidadesPorNivel(task, subgrupo);
  if (entities.length > 0) return entities;
  return [{ id: SIN, nombre: SIN_GRUPO[subgrupo].name, declarado: true }];
}

interface Opciones {
  subgrupo: Subnivel;
  /** The one column that is shown. */
  soloCol?: string | null;
  /** As the atlas has the people by now. */
  nombreDePersona?: (id: string) => string | undefined;
  ocultos?: TramosOcultos;
}

export function filasDelTimeline(
  columnas: readonly ColumnaDeVista[],
  { subgrupo, soloCol = null, nombreDePersona, ocultos }: Opciones,
): FilaDeTimeline[] {
  const isCatchAll = ({ id }: ColumnaDeVista) => id.startsWith('__');
  const ordered = [
    ...columnas.filter((col) => !isCatchAll(col)),
    ...columnas.filter((col) => isCatchAll(col)),
  ];
  const shown = soloCol === null ? ordered : ordered.filter(({ id }) => id === soloCol);

  return shown.map((col) => {
    const groups = new Map<string, GrupoDeTimeline>();
    for (const task of col.tasks) {
      const item = { task, tramo: tramoDeTarea(task) };
      for (const { id, nombre, declarado } of gruposDeTarea(task, subgrupo)) {
        const group = groups.get(id) ?? {
          id,
          nombre: subgrupo === 'persona' && id !== SIN ? (nombreDePersona?.(id) ?? nombre) : nombre,
          supuesto: true,
          items: [],
          tramo: null,
          tramoTotal: null,
        };
        group.items.push(item);
        group.supuesto &&= !declarado;
        groups.set(id, group);
      }
    }
    const grupos = [...groups.values()].sort(compararGrupos);
    for (const group of grupos) {
      group.items.sort(compararItems);
      group.tramo = unirTramos(group.items.map(({ tramo }) => tramo));
      group.tramoTotal = withHidden(
        group.tramo,
        ocultos?.porGrupo.get(claveDeGrupo(col.id, group.id)),
      );
      if (subgrupo !== 'ninguno') {
        group.nombre ||= subgrupo === 'persona' ? traducir('Alguien') : traducir('Sin nombre');
      }
    }
    const tramo = unirTramos(grupos.map((group) => group.tramo));
    return {
      col,
      grupos,
      tramo,
      sinFecha: col.tasks.filter((task) => !tramoDeTarea(task)).length,
      tramoTotal: withHidden(tramo, ocultos?.porCol.get(col.id)),
    };
  });
}

const withHidden = (tramo: TaskSpan | null, hidden: TaskSpan | undefined) =>
  hidden ? unirTramos([tramo, hidden]) : null;

const compararGrupos = (a: GrupoDeTimeline, b: GrupoDeTimeline): number =>
  Number(a.id === SIN) - Number(b.id === SIN) ||
  b.items.length - a.items.length ||
  compararNombres(a.nombre, b.nombre);

/** By their first day; those without one come last. */
const compararItems = (a: ItemDeTimeline, b: ItemDeTimeline): number => {
  if (!a.tramo || !b.tramo) return Number(!a.tramo) - Number(!b.tramo);
  return a.tramo.desde < b.tramo.desde ? -1 : Number(a.tramo.desde > b.tramo.desde);
};
