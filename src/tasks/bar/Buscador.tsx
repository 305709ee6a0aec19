import { Search, X } from 'lucide-react';
import { type KeyboardEvent, useEffect, useEffectEvent, useRef } from 'react';
import { traducir } from '../../i18n';
import { shortcutLabel } from '../../platform/detect';
import { useSectionSearch } from '../../ui/kit';
import { useTasksData, useTaskViewState } from '../screen/contexts';
import styles from './BarraDeTareas.module.css';

/** Finds tasks by their titles and by what they are about. Cmd+F leads here. */
export function Buscador() {
  const { filtros, filtrar } = useTaskViewState();
  const { visibles } = useTasksData();
  const field = useRef<HTMLInputElement>(null);
  const { texto } = filtros;
  useSectionSearch('tasks', (wanted) => {
    filtrar({ texto: wanted });
    field.current?.focus();
  });

  const focus = useEffectEvent(() => field.current?.select());
  useEffect(() => {
    const onKeyDown = (event: globalThis.KeyboardEvent) => {
      if (!(event.metaKey || event.ctrlKey) || event.key.toLowerCase() !== 'f') return;
      // The keyboard stays in what is open over the tasks.
      if (event.target instanceof Element && event.target.closest('[role="dialog"]')) return;
      event.preventDefault();
      focus();
    };
    window.addEventListener('keydown', onKeyDown);
    return () => window.removeEventListener('keydown', onKeyDown);
  }, []);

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
