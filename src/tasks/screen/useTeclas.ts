import { useEffect, useEffectEvent } from 'react';
import { isTextEntry } from '../../ui/textEntry';
import { hasActiveFilters, SIN_FILTROS } from '../model/filters';
import { irATareaVecina } from './arrows';
import type { TaskActions } from './contexts';
import type { TaskView } from './useTaskView';

/**
 * Keys for the whole screen: arrows lead from task to task, Escape ends the search, Backspace clears the
 * filters, Cmd+Z puts the last due date back. In a field, a menu or a dialog they are that one's.
 */
export function useTeclas(
  { filtros, filtrar, limpiarFiltros }: TaskView,
  { deshacerFecha }: Pick<TaskActions, 'deshacerFecha'>,
): void {
  const act = useEffectEvent((event: KeyboardEvent): boolean => {
    const { key, metaKey, ctrlKey, shiftKey, altKey, target } = event;
    if (key.startsWith('Arrow')) {
      const at = target instanceof Element ? target : null;
      return !(metaKey || ctrlKey || shiftKey || altKey) && irATareaVecina(key, at);
    }
    if (metaKey || ctrlKey) {
      if (key.toLowerCase() !== 'z') return false;
      if (!shiftKey) deshacerFecha();
      // The browser would bring back what stood in the search.
      return true;
    }
    if (key === 'Escape' && filtros.texto) filtrar({ texto: SIN_FILTROS.texto });
    else if ((key === 'Backspace' || key === 'Delete') && hasActiveFilters(filtros)) {
      limpiarFiltros();
    } else return false;
    return true;
  });
  useEffect(() => {
    const onKeyDown = (event: KeyboardEvent) => {
      const at = event.target instanceof Element ? event.target : null;
      const isElsewhere = isTextEntry(at) || at?.closest('[role="dialog"], [role="menu"]');
      if (!event.defaultPrevented && !isElsewhere && act(event)) event.preventDefault();
    };
    window.addEventListener('keydown', onKeyDown);
    return () => window.removeEventListener('keydown', onKeyDown);
  }, []);
}
