import { KanbanBoard } from '../board/KanbanBoard';
import { useTasksBoards, useTaskViewState } from '../screen/contexts';
import { TaskTimeline } from '../timeline/TaskTimeline';
import type { ColumnaDeVista, GruposDeVista } from './columns';
import { ListaDeGrupos } from './ListaDeGrupos';

/** The groups of a view in the layout that was chosen. */
export function GruposDeTareas(todos: GruposDeVista) {
  const { layout } = useTaskViewState();
  const { soloVer } = useTasksBoards();
  const grupos = soloVer ? { ...todos, columnas: todos.columnas.map(sinNuevas) } : todos;
  if (layout === 'trello') return <KanbanBoard {...grupos} />;
  return layout === 'timeline' ? <TaskTimeline {...grupos} /> : <ListaDeGrupos {...grupos} />;
}

const sinNuevas = (columna: ColumnaDeVista): ColumnaDeVista => ({ ...columna, nacimiento: null });
