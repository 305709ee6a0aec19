import { useEffect, useEffectEvent } from 'react';
import type { RowId } from '../../backend/events';
import { rowIdOf } from '../../backend/events';
import { fijarItemAbierto, useCloseItemOnNav, useReportOpenItem } from '../../backend/openItem';
import { useWindowEvents } from '../../backend/useWindowEvents';
import { sendWindowEvent } from '../../backend/windowEvents';
import { openRecapChat } from '../../items/goTo';
import { useStoredFiles } from '../../items/storedFile/useStoredFiles';
import type { DocumentFile } from '../../records/document';
import type { DocsActions, DocsHost, DocsLists, DocsTabs } from '../contexts';
import type { ItemToOpen } from '../items';
import type { ListFolding } from './useListFolding';

/** What the screen around asks to be opened, each until it hears that it was taken. */
export interface Wanted {
  initialDocumentId: RowId | null;
  onInitialDocumentConsumed: () => void;
  initialFile: DocumentFile | null;
  onInitialFileConsumed: () => void;
  initialArtifactId: RowId | null;
  onInitialArtifactConsumed: () => void;
}

interface Section {
  host: DocsHost;
  lists: DocsLists;
  tabs: DocsTabs;
  actions: DocsActions;
  folding: ListFolding;
}

/** Opens what others ask for, whatever section is shown, and tells what is open. */
export function useOpenedFromOutside(
  wanted: Wanted,
  { host, lists, tabs, actions, folding }: Section,
) {
  const { isActive, workspaceId } = host;
  const files = useStoredFiles(workspaceId);
  const { initialDocumentId, initialFile, initialArtifactId } = wanted;

  const show = (item: ItemToOpen) => {
    actions.open(item);
    if (!isActive) sendWindowEvent('qv:ir-a-seccion', { seccion: 'docs' });
  };
  const isListed = (items: readonly { id: number }[], id: RowId) =>
    items.some((item) => String(item.id) === String(id));

  const takeDocument = useEffectEvent(() => {
    if (initialDocumentId === null) return;
    actions.open({ type: 'document', id: rowIdOf(initialDocumentId) });
    wanted.onInitialDocumentConsumed();
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: every new wish.
  useEffect(() => takeDocument(), [initialDocumentId]);
  const takeFile = useEffectEvent(() => {
    if (!initialFile) return;
    actions.open(tabOfFile(initialFile));
    wanted.onInitialFileConsumed();
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: as above.
  useEffect(() => takeFile(), [initialFile]);
  const takeArtifact = useEffectEvent(() => {
    if (initialArtifactId === null) return;
    actions.open({ type: 'artifact', id: rowIdOf(initialArtifactId) });
    wanted.onInitialArtifactConsumed();
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: as above.
  useEffect(() => takeArtifact(), [initialArtifactId]);

  useWindowEvents({
    'qv:open-document': ({ documentId }) => {
      if (documentId) show({ type: 'document', id: rowIdOf(documentId) });
    },
    'qv:open-canvas': ({ canvasId: id }) => {
      if (isListed(lists.docCanvases, id)) show({ type: 'canvas', id: rowIdOf(id) });
      else host.onNavigateToCanvas(id);
    },
    'qv:open-recap': ({ recapId: id }) => {
      if (isListed(lists.docMeetings, id)) show({ type: 'recap', id: rowIdOf(id) });
      else openRecapChat(id);
    },
    'qv:open-file': async ({ fileId, url = '', name = 'Archivo', mime = '' }) => {
      if (fileId) {
        const about = { workspace_id: workspaceId, document_id: tabs.openDocumentId };
        const file = { ...about, id: fileId, file_name: name, file_url: url, mime_type: mime };
        return show(tabOfFile(file));
      }
      // It comes out of a text, which anybody may have written.
      await files.openOutside({ file_url: url, file_name: name });
    },
  });

  // What is about to be opened is already the place where the person is.
  const isCovered = folding.covers && !folding.isFolded;
  useReportOpenItem('doc', initialDocumentId ?? (isCovered ? null : tabs.openDocumentId));
  useCloseItemOnNav('doc', folding.showList);
  const kind = tabs.activeTab?.type;
  const isOther = kind !== undefined && kind !== 'document';
  useReportOpenItem('tab', isOther && !isCovered ? tabs.activeTab?.id : null);
  useEffect(() => {
    if (isActive) fijarItemAbierto({ type: kind ?? 'docs' });
  }, [isActive, kind]);
}

const tabOfFile = (file: DocumentFile): ItemToOpen => ({
  type: 'file',
  id: file.id,
  name: file.file_name,
  file,
});
