import { KanbanBoard } from '../board/KanbanBoard';
import { useTaskViewState } from '../screen/contexts';
import { TaskTimeline } from '../timeline/TaskTimeline';
import type { GruposDeVista } from './columns';
import { ListaDeGrupos } from './ListaDeGrupos';

/** The groups of a view in the layout that was chosen. */
export function GruposDeTareas(grupos: GruposDeVista) {
  const { layout } = useTaskViewState();
  if (layout === 'trello') return <KanbanBoard {...grupos} />;
  return layout === 'timeline' ? <TaskTimeline {...grupos} /> : <ListaDeGrupos {...grupos} />;
}
