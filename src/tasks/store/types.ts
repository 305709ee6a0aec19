import type { Token } from '../../backend/calls/request';
import type { KnowledgeEntity } from '../../records/entity';
import type { ScreenTask } from '../../records/task';
import type { CambioOptimista } from '../../ui/kit';
import type { CambioDeTarea } from './changes';

export type TaskId = number | string;

/** Where a write goes: the task's id, which the server may still have to give it, the key that it is addressed by, and whose it is. */
export interface Destino {
  id: TaskId;
  clave: string;
  token: Token;
}

/** What is told where a change can't be saved. */
export type Falla = CambioOptimista<unknown>['error'];

type Guardar = (destino: Destino) => Promise<unknown>;

/**
 * The tasks of the screen and the three ways to change them. Every change shows at once, in every
 * list, and stays when it has been saved; else it is taken back, alone, and `error` is shown. The
 * answer is whether it was saved.
 */
export interface TaskOperations {
  /** For what happens on the screen; a drawing has the tasks themselves. */
  buscar: (id: TaskId) => ScreenTask | undefined;
  cambiarTarea: (
    id: TaskId,
    cambio: CambioDeTarea,
    guardar: Guardar,
    error?: Falla,
  ) => Promise<boolean>;
  /** How many changes there were: whoever remembers one can tell whether it was the last. */
  cambios: () => number;
  quitarTarea: (id: TaskId, guardar: Guardar, error?: Falla) => Promise<boolean>;
  /**
   * It can be changed further before the server has answered: those changes wait for its id. `guardar` begins with the
   * call that makes it.
   */
  crearTarea: (
    task: NuevaTarea,
    guardar: (destino: Omit<Destino, 'id'>) => Promise<{ id: TaskId }>,
    error?: Falla,
  ) => Promise<boolean>;
}

export type NuevaTarea = Omit<ScreenTask, 'id' | 'status'> & Partial<Pick<ScreenTask, 'status'>>;

export interface TaskStore extends TaskOperations {
  workspaceId: string | null;
  /** What the tasks are addressed by: the workspace's id, or "board:" and the id of a shared board. */
  clave: string | null;
  /** Every task that is known, the open ones first, with the changes under way in them. */
  tareas: readonly ScreenTask[];
  /** The ids of the open ones that have a title in common with another. */
  repetidas: ReadonlySet<TaskId>;
  /** The atlas that they are about. Of a shared board it is its owner's, for reading only. */
  entidades: readonly KnowledgeEntity[];
  /** "vacio" only once the server has said so. */
  estado: 'cargando' | 'fallo' | 'vacio' | 'listo';
  /** The board that somebody shared can't be seen any more. */
  perdido: boolean;
  /** A reading is under way while tasks are shown. */
  sincronizando: boolean;
  /** Those that are closed were asked for, and aren't there yet. */
  cargandoCerradas: boolean;
  recargar: () => Promise<unknown>;
}
