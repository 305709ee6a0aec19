import { KanbanBoard } from '../board/KanbanBoard';
import { useTaskViewState } from '../screen/contexts';
import type { GruposDeVista } from './columns';
import { ListaDeGrupos } from './ListaDeGrupos';

/** The groups of a view in the layout that was chosen. */
export function GruposDeTareas(grupos: GruposDeVista) {
  const { layout } = useTaskViewState();
  return layout === 'trello' ? <KanbanBoard {...grupos} /> : <ListaDeGrupos {...grupos} />;
}
