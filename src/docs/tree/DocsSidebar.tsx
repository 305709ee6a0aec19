import {
  AudioLines,
  FilePlus2,
  FileText,
  Import,
  Shapes,
  TextSearch,
  Trash2,
  Upload,
} from 'lucide-react';
import { sendWindowEvent } from '../../backend/windowEvents';
import { traducir } from '../../i18n';
import { ChosenBar as Chosen } from '../../items/ChosenBar';
import { SortSwitch } from '../../items/sorting/SortSwitch';
import { isApple } from '../../platform/detect';
import { BotonCompartidosDeBarra } from '../../sharing';
import { IconButton } from '../../ui/Button';
import { useCmdHeld } from '../../ui/CmdHeld';
import { CreateMenuButton } from '../../ui/CreateMenuButton';
import { PanelLateral, useAnchoRedimensionable } from '../../ui/kit';
import { SearchField } from '../../ui/SearchField';
import { useTheme } from '../../ui/theme';
import { useDocsActions, useDocsHost, useDocsLists, useDocsTabs, useDocsTree } from '../contexts';
import { refOf } from '../items';
import { findHolder, findItem } from '../lists/find';
import type { ListFolding } from '../screen/useListFolding';
import styles from './DocsSidebar.module.css';
import { SEARCH_FIELD } from './searchField';
import { TreeArea } from './TreeArea';

/** The list of documents, beside what is open. */
export function DocsSidebar({ isFolded, toggle, covers }: ListFolding) {
  const { width, onResizeMouseDown } = useAnchoRedimensionable({
    storageKey: 'qv_docs_left_width',
    min: 200,
    max: 560,
    defaultWidth: 320,
  });
  const { multiSelected, docSort } = useDocsTree();
  const { handleDocSort } = useDocsActions();
  if (covers && isFolded) return null;
  return (
    <PanelLateral
      titulo="Docs"
      Icono={FileText}
      cerrada={isFolded}
      onAlternar={toggle}
      ancho={width}
      onAgrandar={onResizeMouseDown}
      cubre={covers}
      acciones={<CreateButton />}
      cabecera={
        <>
          <Search />
          {/* On the same line: no row moves away under the pointer. */}
          {multiSelected.size > 0 ? (
            <ChosenBar />
          ) : (
            <SortSwitch sort={docSort} onSort={handleDocSort} />
          )}
        </>
      }
      pie={<Footer />}
    >
      <TreeArea />
    </PanelLateral>
  );
}

function Search() {
  const { searchQuery } = useDocsTree();
  const { search, show } = useDocsActions();
  return (
    <div className={styles.search}>
      <SearchField
        id={SEARCH_FIELD}
        clears
        label={traducir('Buscar documento…')}
        value={searchQuery}
        onChange={search}
      />
      <IconButton
        label={
          isApple()
            ? traducir('Buscar en contenido (⌘F dos veces)')
            : traducir('Buscar en contenido')
        }
        size="sm"
        onClick={() => show({ what: 'search' })}
      >
        <TextSearch size={15} />
      </IconButton>
    </div>
  );
}

/** What can be done with several items that were chosen together. */
function ChosenBar() {
  const { multiSelected } = useDocsTree();
  const lists = useDocsLists();
  const { clearMultiSel, show } = useDocsActions();
  const n = multiSelected.size;
  return (
    <Chosen
      texto={n === 1 ? traducir('1 seleccionado') : traducir('{{n}} seleccionados', { n })}
      onCancel={clearMultiSel}
      onRemove={() =>
        show({
          what: 'remove',
          items: [...multiSelected].flatMap((key) => findItem(lists, refOf(key)) ?? []),
        })
      }
    />
  );
}

function Footer() {
  const { workspaceId } = useDocsHost();
  const { show } = useDocsActions();
  return (
    <>
      <BotonCompartidosDeBarra workspaceId={workspaceId} size={14} alto={28} />
      <IconButton
        label={traducir('Papelera (elementos eliminados)')}
        size="sm"
        onClick={() => show({ what: 'trash' })}
      >
        <Trash2 size={14} />
      </IconButton>
    </>
  );
}

function CreateButton() {
  const { canWrite, isWorkspaceRecording } = useDocsHost();
  const { documents, estado } = useDocsLists();
  const { openDocumentId } = useDocsTabs();
  const parent = findHolder(documents, openDocumentId)?.id ?? null;
  const { createHere, record, show } = useDocsActions();
  const { theme, isDark } = useTheme();
  const { cmdHeld } = useCmdHeld();
  if (!canWrite) return null;
  return (
    <CreateMenuButton
      title={traducir('Crear nuevo')}
      tecla={cmdHeld && 'N'}
      accent="var(--blue-fill)"
      theme={theme}
      isDark={isDark}
      // Whether a document is open, into which something new may go, is known only then.
      disabled={estado === 'cargando'}
      items={[
        {
          id: 'documento',
          label: traducir('Documento'),
          icon: FilePlus2,
          hint: isApple() ? '⌘N' : undefined,
          onClick: () => createHere('document'),
        },
        {
          id: 'recap',
          label: 'Recap',
          icon: AudioLines,
          title: traducir('Nueva grabación'),
          disabled: isWorkspaceRecording,
          onClick: () => record(parent),
        },
        { id: 'canvas', label: 'Canvas', icon: Shapes, onClick: () => createHere('canvas') },
        { separator: true },
        {
          id: 'archivo',
          label: traducir('Desde archivo'),
          icon: Upload,
          onClick: () => show({ what: 'files', parent }),
        },
        {
          id: 'notion',
          label: traducir('Desde Notion'),
          icon: Import,
          onClick: () =>
            sendWindowEvent('qv:open-workspace-settings', { tab: 'integrations', view: 'notion' }),
        },
      ]}
    />
  );
}
