import { Search, X } from 'lucide-react';
import { type KeyboardEvent, useRef } from 'react';
import { traducir } from '../../i18n';
import { shortcutLabel } from '../../platform/detect';
import { useSectionSearch } from '../../ui/kit';
import { useFindKey } from '../../ui/useFindKey';
import { useTasksData, useTasksHost, useTaskViewState } from '../screen/contexts';
import styles from './BarraDeTareas.module.css';

/** Finds tasks by their titles and by what they are about. Cmd+F leads here. */
export function Buscador() {
  const { alcance } = useTasksHost();
  const { filtros, filtrar, buscarEnTodas } = useTaskViewState();
  const { visibles } = useTasksData();
  const field = useRef<HTMLInputElement>(null);
  const { texto } = filtros;
  useSectionSearch(alcance ? null : 'tasks', (wanted) => {
    buscarEnTodas(wanted);
    field.current?.focus();
  });

  useFindKey(() => field.current?.select());

  const onKeyDown = (event: KeyboardEvent<HTMLInputElement>) => {
    if (event.key !== 'Escape') return;
    event.stopPropagation();
    if (texto) filtrar({ texto: '' });
    else event.currentTarget.blur();
  };
  const n = visibles.length;
  return (
    <label className={styles.search} data-full={texto ? '' : undefined}>
      <Search size={13} aria-hidden="true" />
      <input
        ref={field}
        type="search"
        value={texto}
        placeholder={traducir('Buscar tareas…')}
        aria-label={traducir('Buscar tareas…')}
        title={traducir('Buscar (⌘F)').replace('⌘F', shortcutLabel('F'))}
        onChange={(event) => filtrar({ texto: event.target.value })}
        onKeyDown={onKeyDown}
      />
      {texto && (
        <>
          <span className={styles.found}>
            {n === 1 ? traducir('1 resultado') : traducir('{{n}} resultados', { n })}
          </span>
          <button
            type="button"
            className={styles.clear}
            aria-label={traducir('Borrar la búsqueda')}
            onClick={() => filtrar({ texto: '' })}
          >
            <X size={12} aria-hidden="true" />
          </button>
        </>
      )}
    </label>
  );
}
