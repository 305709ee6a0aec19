import { traducir } from '../../i18n';
import { EstadoVacio } from '../../ui/kit';
import { KanbanBoard } from '../board/KanbanBoard';
import { hasActiveFilters } from '../model/filters';
import { useTasksBoards, useTaskViewState } from '../screen/contexts';
import { useKeepWritten } from '../screen/writing';
import { TaskTimeline } from '../timeline/TaskTimeline';
import type { ColumnaDeVista, GruposDeVista } from './columns';
import { ListaDeGrupos } from './ListaDeGrupos';

/** The groups of a view in the layout that was chosen. */
export function GruposDeTareas(todos: GruposDeVista) {
  const { layout, filtros } = useTaskViewState();
  const { soloVer, limpiarFiltros } = useTasksBoards();
  // What somebody looks for isn't to be found among empty groups.
  const isSearched = layout === 'list' && filtros.texto.trim() !== '';
  const shown = useKeepWritten(
    'group',
    todos.columnas.filter(({ tasks }) => !isSearched || tasks.length > 0),
    sinTareas,
  );
  if (layout !== 'timeline' && shown.length === 0 && hasActiveFilters(filtros)) {
    return (
      <EstadoVacio
        title={traducir('Ninguna tarea pasa los filtros')}
        accionSecundaria={{ label: traducir('Limpiar todo'), onClick: limpiarFiltros }}
      />
    );
  }
  const grupos = { ...todos, columnas: soloVer ? shown.map(sinNuevas) : shown };
  if (layout === 'trello') return <KanbanBoard {...grupos} />;
  return layout === 'timeline' ? <TaskTimeline {...grupos} /> : <ListaDeGrupos {...grupos} />;
}

const sinTareas = (before: ColumnaDeVista, now?: ColumnaDeVista): ColumnaDeVista =>
  now ?? { ...before, tasks: [] };

const sinNuevas = (columna: ColumnaDeVista): ColumnaDeVista => ({ ...columna, nacimiento: null });
