import { type RefObject, useMemo } from 'react';
import { EntityAutocomplete, insertName } from '../../editor';
import { probablesNoNombradas } from '../../entities/picker/matching';
import { useEntidadesProbables } from '../../entities/picker/useEntidadesProbables';
import { claveSinAcentos } from '../../records/names';
import { useIsPageOpen } from '../../ui/useIsPageOpen';
import { useIgnoradas } from '../lines/useIgnoradas';
import { useDailyScreen } from '../screen/context';
import { useEntidades } from './context';

type Alcance = { scope: RefObject<HTMLElement | null> };

/** Proposes names while somebody writes in a day, also those that the atlas only supposes. */
export function AutocompletarNombres({ scope }: Alcance) {
  const { activeDate } = useDailyScreen();
  return activeDate && <EnElDia key={activeDate} date={activeDate} scope={scope} />;
}

function EnElDia({ date, scope }: Alcance & { date: string }) {
  const { workspaceId, store } = useDailyScreen();
  const { todas } = useEntidades();
  const { probables, usar } = useEntidadesProbables(useIsPageOpen() ? workspaceId : null);
  const ignoradas = useIgnoradas(date);
  const proposed = useMemo(
    () =>
      [...todas, ...probablesNoNombradas(todas, probables)].filter(
        ({ canonical_name }) => !ignoradas.has(claveSinAcentos(canonical_name)),
      ),
    [todas, probables, ignoradas],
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
