import { FileText } from 'lucide-react';
import { useMemo } from 'react';
import { traducir } from '../../i18n';
import {
  EstadoVacio,
  PanelLateral,
  useAnchoRedimensionable,
  useToggleGuardado,
} from '../../ui/kit';
import {
  DocsActionsContext,
  type DocsHost,
  DocsHostContext,
  DocsListsContext,
  DocsTabsContext,
  useDocsTabs,
} from '../contexts';
import { keyOf } from '../items';
import { useDocsLists } from '../lists/useDocsLists';
import { useItemChanges } from '../lists/useItemChanges';
import { PANES } from '../panes/panes';
import { DocsTabsBar } from '../tabs/DocsTabsBar';
import { useDocTabs } from '../tabs/useDocTabs';
import { DocsSidebar } from '../tree/DocsSidebar';
import styles from './DocsScreen.module.css';
import { useLatest } from './useLatest';
import { useOpenedFromOutside, type Wanted } from './useOpenedFromOutside';

interface DocsScreenProps {
  host: DocsHost;
  wanted: Wanted;
}

/** Everything about the documents of one workspace: what its parts share is made here, once. */
export function DocsScreen({ host, wanted }: DocsScreenProps) {
  const { workspaceId, isActive } = host;
  const lists = useDocsLists(workspaceId, isActive);
  const latestLists = useLatest(lists);
  const [tabs, tabActions] = useDocTabs(workspaceId, lists);
  const changes = useItemChanges(workspaceId, latestLists);
  const actions = useMemo(() => ({ ...tabActions, ...changes }), [tabActions, changes]);
  useOpenedFromOutside(wanted, { host, lists, tabs, actions });

  return (
    <DocsHostContext value={host}>
      <DocsListsContext value={lists}>
        <DocsTabsContext value={tabs}>
          <DocsActionsContext value={actions}>
            <div className={styles.frame}>
              <ListColumn />
              <div className={styles.right}>
                <DocsTabsBar />
                <ShownPane />
              </div>
            </div>
          </DocsActionsContext>
        </DocsTabsContext>
      </DocsListsContext>
    </DocsHostContext>
  );
}

/** It folds as it was left; while nothing is open it always shows at first. */
function ListColumn() {
  const { activeTab } = useDocsTabs();
  const { width, onResizeMouseDown } = useAnchoRedimensionable({
    ...{ storageKey: 'qv_docs_left_width', min: 200, max: 560, defaultWidth: 320 },
  });
  const [isFolded, toggle] = useToggleGuardado('qv_docs_list_collapsed', false, !activeTab);
  return (
    <PanelLateral
      titulo="Docs"
      Icono={FileText}
      cerrada={isFolded}
      onAlternar={toggle}
      ancho={width}
      onAgrandar={onResizeMouseDown}
    >
      <DocsSidebar />
    </PanelLateral>
  );
}

function ShownPane() {
  const { activeTab } = useDocsTabs();
  if (!activeTab) {
    return (
      <div className={styles.empty}>
        <EstadoVacio
          icon={<FileText size={30} strokeWidth={1.5} aria-hidden="true" />}
          title={traducir('Seleccioná un documento')}
          subtitle={traducir('Elegí un documento de la lista para abrirlo y editarlo.')}
        />
      </div>
    );
  }
  const Pane = PANES[activeTab.type];
  return (
    <div key={keyOf(activeTab)} className={styles.pane}>
      <Pane tab={activeTab} />
    </div>
  );
}
