import { createContext, useContext } from 'react';
import type { TipoDeSelector } from '../../entities/picker/kinds';
import type { Tablero } from '../../records/board';
import type { KnowledgeEntity } from '../../records/entity';
import type { ScreenTask } from '../../records/task';
import type { EdicionDeTarea } from '../../taskPieces/editor/edition';
import type { Alcance } from '../../taskPieces/scope';
import type { Ancla } from '../../ui/kit';
import type { TableroAbierto } from '../boards/useTableroAbierto';
import type { Tableros } from '../boards/useTableros';
import type { TaskActions } from '../editing/useActions';
import type { TaskId, TaskStore } from '../store/types';
import type { TaskView } from './useTaskView';

/**
 * What the parts of the tasks screen share, in contexts of their own: a row hears of nothing but what
 * can be done, which never changes, and so is drawn again only when its task does.
 */

/** What the screen is about: set once, by whoever shows it. */
export interface TasksHost {
  workspaceId: string;
  /** It shows one project or workstream only. */
  alcance: Alcance | null;
  abrirEntidad: (name: string) => void;
  abrirDia: (date: string) => void;
}

export interface TasksPlace extends TasksHost {
  /** Rows say how far away their dates are: with a new day they are drawn again. */
  hoy: string;
}

/** What a section adds to the menu of its tasks. */
export interface AdemasEnElMenu {
  /** The week planner also sets tasks aside, until this day. */
  postergar?: string;
  /** The calendar also gives them an hour. */
  agendar?: () => void;
}

/** What opens over the tasks. There is one thing open at a time. */
export interface TaskOverlays {
  /** What can be done with a task, at what was pressed. */
  abrirMenu: (task: ScreenTask, ancla: Ancla, ademas?: AdemasEnElMenu) => void;
  abrirEditor: (task: ScreenTask) => void;
  nuevaTarea: (inicial?: EdicionDeTarea) => void;
  /** What was typed and could not be saved opens again, once nothing else is open. */
  devolverEdicion: (task: ScreenTask, inicial: EdicionDeTarea) => void;
  devolverNueva: (inicial: EdicionDeTarea) => void;
  /** The choice of somebody or something to link to a task. A second press on its button closes it. */
  elegirEntidad: (task: ScreenTask, tipo: TipoDeSelector, ancla: Ancla, boton?: Element) => void;
  /** The statuses that the task can take in its outside tool. */
  elegirEstadoExterno: (task: ScreenTask, ancla: Ancla) => void;
  /** Of the atlas, in the whole workspace. */
  renombrarEntidad: (entity: KnowledgeEntity, ancla: Ancla) => void;
  abrirHistorial: () => void;
  abrirFiltros: () => void;
  /** On a board, by its id, or on a new one out of the present screen, as "nuevo". */
  administrarTableros: (seleccion: string | null) => void;
  compartirTablero: (board: Tablero) => void;
}

export interface TasksData extends TaskStore {
  /**
   * Those that the filters let through, with the entities that their titles name. The status view has
   * a column for every state, so that there none is left out.
   */
  visibles: readonly ScreenTask[];
  /** The same before any filter: what each of them would let through. */
  sinFiltrar: readonly ScreenTask[];
  /** What was written in this place, a moment ago or earlier, doesn't vanish from under the hands. */
  fueCreadaAqui: (id: TaskId) => boolean;
}

/** The saved boards, and the one that is open. */
export type TasksBoards = Tableros & TableroAbierto;

export type { TaskActions };

export const TasksHostContext = createContext<TasksPlace | null>(null);
export const TasksDataContext = createContext<TasksData | null>(null);
export const TaskViewContext = createContext<TaskView | null>(null);
export const TaskActionsContext = createContext<TaskActions | null>(null);
export const TasksBoardsContext = createContext<TasksBoards | null>(null);
export const TaskOverlaysContext = createContext<TaskOverlays | null>(null);
/** The task that is about to be brought into sight. Views draw it now, whatever they leave for later. */
export const TareaPedidaContext = createContext<TaskId | null>(null);

const inside = <Value>(value: Value | null): Value => {
  if (value === null) throw new Error('This is a part of the tasks screen');
  return value;
};

export const useTasksHost = () => inside(useContext(TasksHostContext));
export const useTasksData = () => inside(useContext(TasksDataContext));
export const useTaskViewState = () => inside(useContext(TaskViewContext));
export const useTaskActions = () => inside(useContext(TaskActionsContext));
export const useTasksBoards = () => inside(useContext(TasksBoardsContext));
export const useTaskOverlays = () => inside(useContext(TaskOverlaysContext));
export const useIdPedido = () => useContext(TareaPedidaContext);
