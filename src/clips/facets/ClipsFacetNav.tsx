/*
 * Draws the navigation by which clips are narrowed down, on top of the general FacetNav.
 * clipFacets counts the rows, GROUPS adds a title, colour and icon to each group, and the two are
 * joined by the group's key. The selection is not kept here: it comes in as selectedFacet, and
 * each choice goes back through onFacetSelect, with null standing for all clips.
 */
import { AppWindow, Bookmark } from 'lucide-react';
import { useMemo } from 'react';
import { entityTypeColors } from '../../entities/colours';
import { traducir } from '../../i18n';
import { CLIP_KINDS } from '../../items/clip/kinds';
import { FacetNav } from '../../items/facets';
import type { Artifact } from '../../records/artifact';
import type { ClipFacet, ClipType, WebClip } from '../../records/clip';
import { clipFacets, type GroupKey } from './clipFacets';

interface ClipsFacetNavProps {
  clips: readonly WebClip[];
  artifacts: readonly Artifact[];
  clipTypes: readonly ClipType[];
  selectedFacet: ClipFacet | null;
  workspaceId: string;
  searchQuery: string;
  onFacetSelect: (facet: ClipFacet | null) => void;
  /**
   * One callback serves both row actions; the first argument tells them apart.
   */
  onFacetAction: (action: 'untagEntity' | 'deleteType', facet: ClipFacet) => void;
}

/**
 * Artifacts are not a clip kind and have no entry in CLIP_KINDS, so they need their own icon. The
 * other source ids are the keys of that table, which is why the cast holds.
 */
const ofSource = ({ id }: ClipFacet) =>
  id === 'artifact' ? AppWindow : CLIP_KINDS[id as WebClip['source']].GroupIcon;
/**
 * The types group mixes real types with the row for unclassified clips, which gets a colour of its
 * own.
 */
const ofType = ({ kind }: ClipFacet) =>
  kind === 'unclassified' ? 'var(--orange)' : entityTypeColors.entity;

/**
 * The order here is the order in which the groups are handed to FacetNav. A new GroupKey needs an
 * entry here too, or its facets are counted and not passed on.
 */
const GROUPS: {
  key: GroupKey;
  title: string;
  colorOf: (facet: ClipFacet) => string;
  /**
   * Given for sources only; ofSource would fail on the ids of other groups, which are not keys of
   * CLIP_KINDS.
   */
  iconOf?: typeof ofSource;
}[] = [
  {
    key: 'sources',
    title: traducir('Origen'),
    iconOf: ofSource,
    colorOf: () => 'var(--text-secondary)',
  },
  { key: 'types', title: traducir('Tipos de clip'), colorOf: ofType },
  { key: 'domains', title: traducir('Sitios'), colorOf: () => '#25AFFF' },
  { key: 'projects', title: traducir('Proyectos'), colorOf: () => entityTypeColors.project },
  {
    key: 'organizations',
    title: traducir('Organizaciones'),
    colorOf: () => entityTypeColors.organization,
  },
  { key: 'topics', title: traducir('Tópicos'), colorOf: () => entityTypeColors.category },
  { key: 'people', title: traducir('Personas'), colorOf: () => entityTypeColors.person },
];

/** What the clips can be cut by: where they come from, their type and site, and whom they are about. */
export function ClipsFacetNav(props: ClipsFacetNavProps) {
  const { clips, clipTypes, artifacts, selectedFacet, onFacetSelect, onFacetAction } = props;
  // Only the number of artifacts counts, so a new array of the same length doesn't cause a
  // recount.
  const facets = useMemo(
    () => clipFacets({ clips, clipTypes, artifacts: artifacts.length }),
    [clips, clipTypes, artifacts.length],
  );
  return (
    <FacetNav
      etiqueta={traducir('Qué clips se ven')}
      deQue="clips"
      workspaceId={props.workspaceId}
      primera={{
        Icono: Bookmark,
        label: traducir('Todos los clips'),
        count: clips.length + artifacts.length,
        elegida: selectedFacet === null,
        // Null is what clipMatchesFacet takes as no restriction.
        alElegir: () => onFacetSelect(null),
      }}
      groups={GROUPS.map((group) => ({ ...group, facets: facets[group.key] }))}
      selected={selectedFacet}
      search={props.searchQuery}
      onSelect={onFacetSelect}
      onUntag={(facet) => onFacetAction('untagEntity', facet)}
      onDeleteType={(facet) => onFacetAction('deleteType', facet)}
    />
  );
}
