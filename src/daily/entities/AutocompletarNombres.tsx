import { type RefObject, useMemo } from 'react';
import { EntityAutocomplete, insertName } from '../../editor';
import { probablesNoNombradas } from '../../entities/picker/matching';
import { useEntidadesProbables } from '../../entities/picker/useEntidadesProbables';
import { useDailyScreen } from '../screen/context';
import { useEntidades } from './context';

/** Proposes names while somebody writes in a day, also those that the atlas only supposes. */
export function AutocompletarNombres({ scope }: { scope: RefObject<HTMLElement | null> }) {
  const { workspaceId, store } = useDailyScreen();
  const { todas } = useEntidades();
  const { probables, usar } = useEntidadesProbables(workspaceId);
  const proposed = useMemo(
    () => [...todas, ...probablesNoNombradas(todas, probables)],
    [todas, probables],
  );
  return (
    <EntityAutocomplete
      scopeRef={scope}
      knowledgeEntities={proposed}
      onInsert={(before, after, name) => {
        const { days } = store.getView();
        const day = days.find(({ element }) => element?.contains(document.activeElement));
        if (day?.editor) insertName(day.editor, before, after, name);
      }}
      onElegirProbable={(entity) =>
        void usar(entity).catch((error) => console.warn('[Diario] confirmar al usar:', error))
      }
    />
  );
}
