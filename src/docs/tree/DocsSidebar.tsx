import { AudioLines, FilePlus2, FileText, Shapes, Trash2 } from 'lucide-react';
import { traducir } from '../../i18n';
import { IconButton } from '../../ui/Button';
import { CreateMenuButton } from '../../ui/CreateMenuButton';
import { PanelLateral, useAnchoRedimensionable, useToggleGuardado } from '../../ui/kit';
import { SearchField } from '../../ui/SearchField';
import { useDocsActions, useDocsHost, useDocsTabs, useDocsTree } from '../contexts';
import styles from './DocsSidebar.module.css';
import { Tree } from './Tree';

/** The list of documents. It folds as it was left; while nothing is open it always shows at first. */
export function DocsSidebar() {
  const { activeTab } = useDocsTabs();
  const { searchQuery } = useDocsTree();
  const { search, show } = useDocsActions();
  const { width, onResizeMouseDown } = useAnchoRedimensionable({
    ...{ storageKey: 'qv_docs_left_width', min: 200, max: 560, defaultWidth: 320 },
  });
  const [isFolded, toggle] = useToggleGuardado('qv_docs_list_collapsed', false, !activeTab);
  const trash = traducir('Papelera (elementos eliminados)');
  return (
    <PanelLateral
      titulo="Docs"
      Icono={FileText}
      cerrada={isFolded}
      onAlternar={toggle}
      ancho={width}
      onAgrandar={onResizeMouseDown}
      acciones={<CreateButton />}
      cabecera={
        <SearchField
          clears
          label={traducir('Buscar documento…')}
          value={searchQuery}
          onChange={search}
        />
      }
      pie={
        <IconButton label={trash} size="sm" onClick={() => show({ what: 'trash' })}>
          <Trash2 size={14} />
        </IconButton>
      }
    >
      <div className={styles.tree} data-doc-tree="">
        <Tree />
      </div>
    </PanelLateral>
  );
}

function CreateButton() {
  const { canWrite, isWorkspaceRecording } = useDocsHost();
  const { openDocumentId } = useDocsTabs();
  const { createHere, record } = useDocsActions();
  if (!canWrite) return null;
  return (
    <CreateMenuButton
      items={[
        {
          id: 'documento',
          label: traducir('Documento'),
          icon: FilePlus2,
          hint: '⌘N',
          onClick: () => createHere('document'),
        },
        {
          id: 'recap',
          label: 'Recap',
          icon: AudioLines,
          title: traducir('Nueva grabación'),
          disabled: isWorkspaceRecording,
          onClick: () => record(openDocumentId),
        },
        { id: 'canvas', label: 'Canvas', icon: Shapes, onClick: () => createHere('canvas') },
      ]}
    />
  );
}
