import type { ReactNode } from 'react';
import type { ScreenTask } from '../../records/task';
import type { Icono } from '../../ui/kit';
import type { GrupoDeNacimiento } from '../editing/useCreateActions';

/** A group of tasks as every layout draws it: a section of a list, a column, or a row of the timeline. */
export interface ColumnaDeVista {
  id: string;
  label: string;
  /** A value for a style sheet. */
  color: string;
  Icono?: Icono;
  tasks: readonly ScreenTask[];
  /** What a task written here gets; null where none can be. */
  nacimiento: GrupoDeNacimiento | null;
  /** Something at the end of its header. */
  extra?: ReactNode;
  /** Beside the number of its tasks, in a list. */
  avance?: ReactNode;
  /** False where it can't be shown by itself. */
  seAbre?: boolean;
}

/** The groups of a view, and what it means to take a task from one to another. */
export interface GruposDeVista {
  columnas: readonly ColumnaDeVista[];
  /** `de` is null where the task came from somewhere else. */
  onSoltar: (task: ScreenTask, de: string | null, a: string) => unknown;
  /** Stands in the field for a new task of a group. */
  textoDeNueva: (columna: ColumnaDeVista) => string;
  /** Changes the name of what a group stands for. */
  onRenombrar?: (columna: ColumnaDeVista, at: { x: number; y: number }) => void;
  /** Shows a group by itself. */
  onAbrir?: (columna: ColumnaDeVista) => void;
  /** The sections of the list can be folded. */
  plegables?: boolean;
}
