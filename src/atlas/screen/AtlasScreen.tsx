/*
 * Puts the atlas of a workspace together: it loads the data, keeps what is open, builds the
 * actions and hands all of it down through four contexts to the list, the right-hand side and the
 * overlays. Control comes back the same way: a part calls an action, the place or overlay state
 * changes, and the contexts pass on the result. The hooks run in order of need, since the place is
 * worked out from the data and the operations need the ways to change the place.
 */
import { Suspense, useMemo, useRef, useState } from 'react';
import { useCloseItemOnNav, useReportOpenItem } from '../../backend/openItem';
import { traducir } from '../../i18n';
import { useEsAngosto } from '../../ui/kit';
import { lazyExport } from '../../ui/lazyWithReload';
import { Spinner } from '../../ui/Spinner';
import {
  type AtlasActions,
  AtlasActionsContext,
  AtlasDataContext,
  type AtlasHost,
  AtlasHostContext,
  type AtlasOverlay,
  AtlasPlaceContext,
  useAtlasPlace,
} from '../contexts';
import { useAtlasData } from '../data/useAtlasData';
import { FichaDeEntidad } from '../entity/FichaDeEntidad';
import { AtlasList } from '../list/AtlasList';
import { ListingProvider } from '../list/listing';
import { useEntityOperations } from '../operations/useEntityOperations';
import { useRelationChanges } from '../operations/useRelationChanges';
import { AtlasOverlays } from '../overlays/AtlasOverlays';
import { AtlasEmptyState } from './AtlasEmptyState';
import styles from './AtlasScreen.module.css';
import { ModeSwitch } from './ModeSwitch';
import { useOpenedFromOutside, type Wanted } from './useOpenedFromOutside';
import { usePlace } from './usePlace';

interface AtlasScreenProps {
  host: AtlasHost;
  wanted: Wanted;
}

/** Everything about the atlas of one workspace: what its parts share is made here, once. */
export function AtlasScreen({ host, wanted }: AtlasScreenProps) {
  const { workspaceId } = host;
  const frame = useRef<HTMLDivElement>(null);
  const isNarrow = useEsAngosto(frame);
  // One overlay at a time: showing another replaces it, and null means none.
  const [overlay, show] = useState<AtlasOverlay | null>(null);
  const data = useAtlasData(workspaceId);
  const [place, ways] = usePlace(data, isNarrow);
  const operations = useEntityOperations(workspaceId, ways);
  const onManageHardRelation = useRelationChanges(workspaceId);
  // Memoized so that readers of the context don't render again without a change. `show` is a state
  // setter, which React keeps the same, so it is no dependency. On a shared name, the operations
  // win over the ways.
  const actions = useMemo(
    (): AtlasActions => ({
      ...ways,
      ...operations,
      onManageHardRelation,
      show,
      onOrdenar: () => show({ what: 'order' }),
    }),
    [ways, operations, onManageHardRelation],
  );
  useOpenedFromOutside(wanted, { data, place, ways });
  // In a narrow frame an unfolded list lies over the page, so no entity is reported as open even
  // if one is still selected.
  const isCovered = isNarrow && !place.isListFolded;
  useReportOpenItem('entidad', isCovered ? null : place.selected?.canonical_name);
  // Closing clears the selection but leaves the mode, so an open graph stays.
  useCloseItemOnNav('entidad', () => ways.onSelectEntity(null));

  return (
    <AtlasHostContext value={host}>
      <AtlasDataContext value={data}>
        <AtlasPlaceContext value={place}>
          <AtlasActionsContext value={actions}>
            <ListingProvider>
              <div ref={frame} className={styles.frame}>
                <AtlasList />
                <div className={styles.right}>
                  <Shown />
                  <ModeSwitch />
                </div>
              </div>
            </ListingProvider>
            <AtlasOverlays overlay={overlay} />
          </AtlasActionsContext>
        </AtlasPlaceContext>
      </AtlasDataContext>
    </AtlasHostContext>
  );
}

/**
 * Made outside the components: created during a render, it would be a new component each time and
 * the graph would lose its state.
 */
const AtlasGraph = lazyExport('AtlasGraph', () => import('../graph/AtlasGraph'));

/**
 * A component of its own because it reads the place from a context that AtlasScreen itself
 * provides.
 */
function Shown() {
  const { mode, selected, pestanaPedida } = useAtlasPlace();
  if (mode === 'graph') {
    return (
      <Suspense
        fallback={
          <div className={styles.loading}>
            <Spinner label={traducir('Cargando…')} />
          </div>
        }
      >
        <AtlasGraph />
      </Suspense>
    );
  }
  // The graph has been dealt with above, so a selection survives in graph mode and its page is
  // back on return to the detail.
  if (!selected) return <AtlasEmptyState />;
  return <FichaDeEntidad entity={selected} pestanaPedida={pestanaPedida} />;
}
