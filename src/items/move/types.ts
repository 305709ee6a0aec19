import type { RelatedEntities } from '../../records/task';
import type { DestinoDeMover, Proyecto, ProyectoActual } from './rules';

/** A task, or an action item of a recap, that can belong to several projects. */
export type ItemAMover = {
  tipo: 'tarea' | 'accionable';
  id: number | string;
  workspace_id: string;
  titulo: string;
  actuales: ProyectoActual[];
  /** Where it was dragged from. */
  desde?: string | null;
  /** What a task is about, for drops on other kinds of entities. */
  relacionadas?: RelatedEntities | null;
};

export type CambioDeProyectos = { sacar: Proyecto[]; sumar: Proyecto[] };

/** Shows and saves a move; true once it is saved. It tells of its failure itself. */
export type EjecutarMovimiento = (
  item: ItemAMover,
  cambio: CambioDeProyectos,
  destino: DestinoDeMover,
) => Promise<boolean>;
