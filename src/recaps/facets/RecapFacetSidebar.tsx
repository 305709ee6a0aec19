import { CalendarClock, ChevronDown, Eye } from 'lucide-react';
import { type MouseEvent, useMemo, useState } from 'react';
import type { EntitySuggestion } from '../../backend/calls/recaps';
import { entityTypeColors } from '../../entities/colours';
import { traducir } from '../../i18n';
import type { Meeting } from '../../records/meeting';
import { type Ancla, MenuDeOpciones } from '../../ui/kit';
import { FacetRow } from './FacetRow';
import { facetRowMenu } from './facetMenu';
import {
  type EntityFacet,
  FACET_TYPES,
  type Facet,
  type FacetType,
  facetKey,
  facetsOf,
  sameFacet,
  shownFacets,
} from './facets';
import styles from './RecapFacetSidebar.module.css';
import { SuggestionBox } from './SuggestionBox';
import { useFoldedGroups, useHiddenFacets } from './useHiddenFacets';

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

const TITLES: Record<FacetType, string> = {
  category: traducir('Tópicos IA'),
  project: traducir('Proyectos'),
  organization: traducir('Organizaciones'),
  person: traducir('Personas'),
};

/** How the list of recaps is cut: by day, or to what one subject, project, organization or person has. */
export function RecapFacetSidebar(props: RecapFacetSidebarProps) {
  const { recaps, selected, workspaceId, search, suggestions, onSelect } = props;
  const [folded, toggleFolded] = useFoldedGroups();
  const { hidden, toggle: toggleHidden, showAll } = useHiddenFacets(workspaceId);
  const [menu, setMenu] = useState<{ ancla: Ancla; facet: EntityFacet } | null>(null);

  const all = useMemo(() => facetsOf(recaps), [recaps]);
  const groups = FACET_TYPES.map((type) => ({
    type,
    facets: shownFacets(all[type], search, hidden),
  })).filter(({ facets }) => facets.length > 0);
  const choose = (facet: Facet) => onSelect(sameFacet(facet, selected) ? null : facet);

  return (
    <nav className={styles.nav} aria-label={traducir('Cómo se ordenan los recaps')}>
      <button
        type="button"
        className={styles.chrono}
        aria-pressed={selected?.kind === 'chrono'}
        onClick={() => choose(CRONOLOGICO)}
      >
        <CalendarClock size={14} aria-hidden="true" /> {CRONOLOGICO.label}
      </button>
      {suggestions.length > 0 && (
        <SuggestionBox suggestions={suggestions} onAnswer={props.onAnswer} />
      )}
      {groups.length === 0 && suggestions.length === 0 && (
        <p className={styles.empty}>
          {traducir(
            'Todavía no hay recaps clasificados. Grabá o esperá a que la IA los organice por proyecto y tópico.',
          )}
        </p>
      )}
      {groups.map(({ type, facets }) => (
        <section key={type}>
          <button
            type="button"
            className={styles.group}
            aria-expanded={!folded.includes(type)}
            onClick={() => toggleFolded(type)}
          >
            <ChevronDown size={12} aria-hidden="true" />
            <span>{TITLES[type]}</span>
            <small>{facets.length}</small>
          </button>
          {!folded.includes(type) &&
            facets.map((facet) => (
              <FacetRow
                key={facetKey(facet)}
                facet={facet}
                color={entityTypeColors[type]}
                isSelected={sameFacet(facet, selected)}
                onSelect={() => choose(facet)}
                onMenu={(event: MouseEvent) => {
                  event.preventDefault();
                  setMenu({ ancla: { x: event.clientX, y: event.clientY }, facet });
                }}
              />
            ))}
        </section>
      ))}
      {hidden.length > 0 && (
        <button type="button" className={styles.showAll} onClick={showAll}>
          <Eye size={13} aria-hidden="true" />
          {hidden.length === 1
            ? traducir('Mostrar 1 oculta')
            : traducir('Mostrar {{n}} ocultas', { n: hidden.length })}
        </button>
      )}
      {menu && (
        <MenuDeOpciones
          forma="lista"
          etiqueta={traducir('Opciones')}
          ancla={menu.ancla}
          acciones={facetRowMenu({
            facet: menu.facet,
            on: {
              quitarCategoria: () => props.onUntag(menu.facet),
              ocultar: () => toggleHidden(facetKey(menu.facet)),
            },
          })}
          onCerrar={() => setMenu(null)}
        />
      )}
    </nav>
  );
}
