import { ChevronDown, Eye } from 'lucide-react';
import { type MouseEvent, type ReactNode, useState } from 'react';
import { useMayIn } from '../../backend/workspace';
import { traducir } from '../../i18n';
import { type Ancla, type Icono, MenuDeOpciones } from '../../ui/kit';
import styles from './FacetNav.module.css';
import { FacetRow } from './FacetRow';
import { type FacetGroup, type FacetOfNav, facetKey, shownFacets } from './facet';
import { facetRowMenu } from './facetMenu';
import { useFoldedGroups, useHiddenFacets } from './useHiddenFacets';

interface FacetNavProps<Facet extends FacetOfNav> {
  etiqueta: string;
  deQue: 'recaps' | 'clips';
  workspaceId: string;
  /** Stands before all groups, for the list as a whole. */
  primera: {
    Icono: Icono;
    label: string;
    count?: number;
    elegida: boolean;
    alElegir: () => void;
  };
  groups: readonly FacetGroup<Facet>[];
  /** How many a group shows at most. */
  most?: number;
  selected: Pick<FacetOfNav, 'kind' | 'entityType' | 'id'> | null;
  search: string;
  onSelect: (facet: Facet | null) => void;
  /** Takes an entity off everything that is listed. */
  onUntag: (facet: Facet) => void;
  onDeleteType?: (facet: Facet) => void;
  /** Between the first row and the groups. */
  children?: ReactNode;
}

/** What a section's list can be cut by, in groups that fold, of which each workspace hides what it likes. */
export function FacetNav<Facet extends FacetOfNav>(props: FacetNavProps<Facet>) {
  const { deQue, primera, selected, onSelect, onDeleteType } = props;
  const [folded, toggleFolded] = useFoldedGroups(deQue);
  const { hidden, toggle: toggleHidden, showAll } = useHiddenFacets(deQue, props.workspaceId);
  const [menu, setMenu] = useState<{ ancla: Ancla; facet: Facet } | null>(null);
  const mayWrite = useMayIn(props.workspaceId, 'write');
  const isSelected = (facet: Facet) => selected !== null && facetKey(facet) === facetKey(selected);

  const groups = props.groups
    .map((group) => ({
      ...group,
      facets: shownFacets(group.facets, props.search, hidden, props.most),
    }))
    .filter(({ facets }) => facets.length > 0);
  return (
    <nav className={styles.nav} aria-label={props.etiqueta}>
      <button
        type="button"
        className={styles.first}
        aria-pressed={primera.elegida}
        onClick={primera.alElegir}
      >
        <primera.Icono size={14} />
        <span>{primera.label}</span>
        {primera.count !== undefined && <small>{primera.count}</small>}
      </button>
      {props.children}
      {groups.map(({ key, title, facets, colorOf, iconOf }) => (
        <section key={key}>
          <button
            type="button"
            className={styles.group}
            aria-expanded={!folded.includes(key)}
            onClick={() => toggleFolded(key)}
          >
            <ChevronDown size={12} aria-hidden="true" />
            <span>{title}</span>
            <small>{facets.length}</small>
          </button>
          {!folded.includes(key) &&
            facets.map((facet) => (
              <FacetRow
                key={facetKey(facet)}
                facet={facet}
                color={colorOf(facet)}
                Icono={iconOf?.(facet)}
                isSelected={isSelected(facet)}
                onSelect={() => onSelect(isSelected(facet) ? null : facet)}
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
            deQue,
            on: {
              ocultar: () => toggleHidden(facetKey(menu.facet)),
              ...(mayWrite && {
                quitarCategoria: () => props.onUntag(menu.facet),
                ...(onDeleteType && { eliminarTipo: () => onDeleteType(menu.facet) }),
              }),
            },
          })}
          onCerrar={() => setMenu(null)}
        />
      )}
    </nav>
  );
}
