import { FileText } from 'lucide-react';
import { useEffect, useMemo, useRef, useState } from 'react';
import { preloadEditor } from '../../editor';
import { traducir } from '../../i18n';
import { useEsAngosto, useSectionSearch } from '../../ui/kit';
import {
  DocsActionsContext,
  type DocsHost,
  DocsHostContext,
  DocsListsContext,
  type DocsOverlay,
  DocsTabsContext,
  DocsTreeContext,
  useDocsActions,
  useDocsHost,
  useDocsTabs,
  useDocsLists as useLists,
} from '../contexts';
import { forgetOldLists } from '../document/cache';
import { keyOf } from '../items';
import { useDocsLists } from '../lists/useDocsLists';
import { DocsOverlays } from '../overlays/DocsOverlays';
import { PaneNotice } from '../panes/PaneNotice';
import { PANES } from '../panes/panes';
import { DocsTabsBar } from '../tabs/DocsTabsBar';
import { useDocTabs } from '../tabs/useDocTabs';
import { DocsSidebar } from '../tree/DocsSidebar';
import { useTreeState } from '../tree/useTreeState';
import styles from './DocsScreen.module.css';
import { useDocsShortcuts } from './useDocsShortcuts';
import { useListFolding } from './useListFolding';
import { useOpenedFromOutside, type Wanted } from './useOpenedFromOutside';
import { useSectionActions } from './useSectionActions';

interface DocsScreenProps {
  host: DocsHost;
  wanted: Wanted;
}

/** Everything about the documents of one workspace: what its parts share is made here, once. */
export function DocsScreen({ host, wanted }: DocsScreenProps) {
  const { workspaceId, isActive } = host;
  const frame = useRef<HTMLDivElement>(null);
  const isNarrow = useEsAngosto(frame);
  const [overlay, show] = useState<DocsOverlay | null>(null);
  const lists = useDocsLists(workspaceId, isActive);
  const [tabs, tabActions] = useDocTabs(workspaceId, lists);
  const [look, treeActions] = useTreeState(workspaceId, tabs.openDocumentId, lists);
  const ofTheScreen = useMemo(
    () => ({ ...tabActions, ...treeActions, show }),
    [tabActions, treeActions],
  );
  const folding = useListFolding(isNarrow, tabs);
  const isListShown = !folding.isFolded;
  const isCovered = folding.covers && isListShown;
  // Nothing new goes into a document that the list covers: whoever makes it doesn't see that one.
  const seenTabs = useMemo(
    () => (isCovered ? { ...tabs, openDocumentId: null } : tabs),
    [tabs, isCovered],
  );
  const section = { ...host, ...lists, ...seenTabs };
  const [actions, { isUploading }] = useSectionActions(section, ofTheScreen);
  const hostOfPane = useMemo(
    () => (isCovered ? { ...host, isActive: false } : host),
    [host, isCovered],
  );
  useSectionSearch('docs', (text) => {
    actions.search(text);
    if (!isListShown) folding.toggle?.();
  });
  const tree = useMemo(
    () => ({ ...look, isUploading, isListShown }),
    [look, isUploading, isListShown],
  );
  useEffect(preloadEditor, []);
  useEffect(() => forgetOldLists(workspaceId), [workspaceId]);
  useOpenedFromOutside(wanted, { host, lists, tabs, actions, folding });
  useDocsShortcuts({ host, tabs, actions, overlay });

  return (
    <DocsHostContext value={host}>
      <DocsListsContext value={lists}>
        <DocsTabsContext value={seenTabs}>
          <DocsTreeContext value={tree}>
            <DocsActionsContext value={actions}>
              <div ref={frame} className={styles.frame}>
                <DocsSidebar {...folding} />
                <div className={styles.right}>
                  <DocsTabsBar onShowList={isNarrow ? folding.toggle : undefined} />
                  <DocsHostContext value={hostOfPane}>
                    <ShownPane />
                  </DocsHostContext>
                </div>
              </div>
              <DocsOverlays overlay={overlay} />
            </DocsActionsContext>
          </DocsTreeContext>
        </DocsTabsContext>
      </DocsListsContext>
    </DocsHostContext>
  );
}

function ShownPane() {
  const { activeTab } = useDocsTabs();
  const { estado } = useLists();
  const { createHere } = useDocsActions();
  const { canWrite } = useDocsHost();
  if (!activeTab && estado === 'vacio') {
    return (
      <PaneNotice
        icon={<FileText size={30} strokeWidth={1.5} aria-hidden="true" />}
        title={traducir('Sin documentos todavía')}
        subtitle={
          canWrite
            ? traducir('Lo que escribas o subas va a estar acá.')
            : traducir('Lo que otros escriban o suban va a estar acá.')
        }
        action={
          canWrite
            ? { label: traducir('Nuevo documento'), onClick: () => createHere('document') }
            : null
        }
      />
    );
  }
  if (!activeTab) {
    return (
      <PaneNotice
        icon={<FileText size={30} strokeWidth={1.5} aria-hidden="true" />}
        title={traducir('Seleccioná un documento')}
        subtitle={
          canWrite
            ? traducir('Elegí un documento de la lista para abrirlo y editarlo.')
            : traducir('Elegí un documento de la lista para leerlo.')
        }
      />
    );
  }
  const Pane = PANES[activeTab.type];
  return (
    <div key={keyOf(activeTab)} className={styles.pane}>
      <Pane tab={activeTab} />
    </div>
  );
}
