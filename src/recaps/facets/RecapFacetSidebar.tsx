import { CalendarClock } from 'lucide-react';
import { useMemo } from 'react';
import type { EntitySuggestion } from '../../backend/calls/recaps';
import { useMayIn } from '../../backend/workspace';
import { entityTypeColors } from '../../entities/colours';
import { traducir } from '../../i18n';
import { FacetNav } from '../../items/facets';
import type { Meeting } from '../../records/meeting';
import { type EntityFacet, FACET_TYPES, type Facet, type FacetType, facetsOf } from './facets';
import styles from './RecapFacetSidebar.module.css';
import { SuggestionBox } from './SuggestionBox';

interface RecapFacetSidebarProps {
  recaps: readonly Meeting[];
  selected: Facet | null;
  workspaceId: string;
  search: string;
  suggestions: readonly EntitySuggestion[];
  onSelect: (facet: Facet | null) => void;
  /** Takes the entity off every recap. */
  onUntag: (facet: EntityFacet) => void;
  onAnswer: (suggestion: EntitySuggestion, answer: 'accept' | 'dismiss') => void;
}

export const CRONOLOGICO: Facet = { kind: 'chrono', label: traducir('Cronológico') };

const MOST_IN_GROUP = 40;

const TITLES: Record<FacetType, string> = {
  category: traducir('Tópicos IA'),
  project: traducir('Proyectos'),
  organization: traducir('Organizaciones'),
  person: traducir('Personas'),
};

/** How the list of recaps is cut: by day, or to what one subject, project, organization or person has. */
export function RecapFacetSidebar(props: RecapFacetSidebarProps) {
  const { recaps, selected, onSelect } = props;
  const all = useMemo(() => facetsOf(recaps), [recaps]);
  const mayWrite = useMayIn(props.workspaceId, 'write');
  // Each asks for an answer, which readers can't give.
  const suggestions = mayWrite ? props.suggestions : [];
  const isByDay = selected?.kind === 'chrono';
  const isEmpty = suggestions.length === 0 && FACET_TYPES.every((type) => all[type].length === 0);
  return (
    <FacetNav
      etiqueta={traducir('Cómo se ordenan los recaps')}
      deQue="recaps"
      workspaceId={props.workspaceId}
      primera={{
        Icono: CalendarClock,
        label: CRONOLOGICO.label,
        elegida: isByDay,
        alElegir: () => onSelect(isByDay ? null : CRONOLOGICO),
      }}
      groups={FACET_TYPES.map((type) => ({
        key: type,
        title: TITLES[type],
        facets: all[type],
        colorOf: () => entityTypeColors[type],
      }))}
      most={MOST_IN_GROUP}
      selected={selected}
      search={props.search}
      onSelect={onSelect}
      onUntag={props.onUntag}
    >
      {suggestions.length > 0 && (
        <SuggestionBox suggestions={suggestions} onAnswer={props.onAnswer} />
      )}
      {isEmpty && (
        <p className={styles.empty}>
          {mayWrite
            ? traducir(
                'Todavía no hay recaps clasificados. Grabá o esperá a que la IA los organice por proyecto y tópico.',
              )
            : traducir('Todavía no hay recaps clasificados.')}
        </p>
      )}
    </FacetNav>
  );
}
