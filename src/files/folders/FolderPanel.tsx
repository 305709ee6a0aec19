import {
  ArrowDown,
  ArrowUp,
  FolderPlus,
  HardDrive,
  Inbox,
  LayoutGrid,
  Library,
  List,
  Upload,
} from 'lucide-react';
import { useRef } from 'react';
import { sendWindowEvent } from '../../backend/windowEvents';
import { traducir } from '../../i18n';
import { ChosenBar } from '../../items/ChosenBar';
import { BotonCompartidosDeBarra } from '../../sharing';
import { IconButton } from '../../ui/Button';
import { CreateMenuButton } from '../../ui/CreateMenuButton';
import { PanelLateral, useAnchoRedimensionable, type usePanelPlegable } from '../../ui/kit';
import { SearchField } from '../../ui/SearchField';
import { useTheme } from '../../ui/theme';
import type { UploadProgress } from '../changes/useUploads';
import { useFilesActions, useFilesHost } from '../contexts';
import type { SortKey } from '../items/visibleItems';
import type { FilesLists } from '../lists/useFilesLists';
import type { FilesLook } from '../screen/useFilesLook';
import styles from './FolderPanel.module.css';
import { FolderTree } from './FolderTree';
import { Uploads } from './Uploads';

interface FolderPanelProps {
  look: FilesLook;
  lists: FilesLists;
  progress: readonly UploadProgress[];
  panel: ReturnType<typeof usePanelPlegable>;
}

/** The folders of the workspace, beside what lies in them. */
export function FolderPanel({ look, lists, progress, panel }: FolderPanelProps) {
  const { workspaceId } = useFilesHost();
  const { width, onResizeMouseDown } = useAnchoRedimensionable({
    storageKey: 'qv_files_left_width',
    min: 276,
    max: 500,
    defaultWidth: 288,
  });
  return (
    <PanelLateral
      titulo="Files"
      Icono={Library}
      cerrada={panel.cerrada}
      onAlternar={panel.alternar}
      ancho={width}
      onAgrandar={onResizeMouseDown}
      cubre={panel.esAngosto}
      acciones={<NewButton look={look} />}
      cabecera={
        <>
          <SearchField
            clears
            label={traducir('Buscar…')}
            value={look.search}
            onChange={look.setSearch}
          />
          {look.chosen.size > 0 ? <Chosen look={look} lists={lists} /> : <Order look={look} />}
        </>
      }
      pie={
        <>
          <BotonCompartidosDeBarra workspaceId={workspaceId} />
          <IconButton
            label={traducir('Ver tu almacenamiento')}
            onClick={() => sendWindowEvent('qv:open-user-settings', { tab: 'storage' })}
          >
            <HardDrive size={15} />
          </IconButton>
        </>
      }
    >
      <ul className={styles.views}>
        <ViewRow view="all" look={look} Icono={Library} name={traducir('Todos los archivos')} />
        <ViewRow view="unorganized" look={look} Icono={Inbox} name={traducir('Sin carpeta')} />
      </ul>
      <FolderTree look={look} lists={lists} />
      {progress.length > 0 && <Uploads progress={progress} />}
    </PanelLateral>
  );
}

function ViewRow(props: {
  view: 'all' | 'unorganized';
  look: FilesLook;
  Icono: typeof Inbox;
  name: string;
}) {
  const { view, look, Icono, name } = props;
  const actions = useFilesActions();
  return (
    <li>
      <button
        type="button"
        className={styles.row}
        aria-current={look.view === view || undefined}
        onClick={() => {
          actions.choose(null);
          actions.look(view);
        }}
      >
        <Icono size={14} aria-hidden="true" />
        <span className={styles.name}>{name}</span>
      </button>
    </li>
  );
}

function NewButton({ look }: { look: FilesLook }) {
  const { canWrite } = useFilesHost();
  const { subirArchivos, show } = useFilesActions();
  const picker = useRef<HTMLInputElement>(null);
  const { theme, isDark } = useTheme();
  if (!canWrite) return null;
  return (
    <>
      <input
        ref={picker}
        type="file"
        multiple
        hidden
        onChange={({ target }) => {
          subirArchivos([...(target.files ?? [])]);
          target.value = '';
        }}
      />
      <CreateMenuButton
        accent="var(--blue-fill)"
        theme={theme}
        isDark={isDark}
        items={[
          {
            id: 'archivo',
            label: traducir('Subir archivo'),
            icon: Upload,
            onClick: () => picker.current?.click(),
          },
          {
            id: 'carpeta',
            label: traducir('Nueva carpeta'),
            icon: FolderPlus,
            onClick: () => show({ what: 'newFolder', parent: look.folder }),
          },
        ]}
      />
    </>
  );
}

const SORTS: { key: SortKey; label: () => string }[] = [
  { key: 'name', label: () => traducir('A–Z') },
  { key: 'date', label: () => traducir('Fecha') },
  { key: 'size', label: () => traducir('Tamaño') },
];

/** What the items go by, and how they are laid out. */
function Order({ look: { sort, setSort, layout, setLayout } }: { look: FilesLook }) {
  return (
    <div className={styles.order}>
      <span>{traducir('Orden:')}</span>
      {SORTS.map(({ key, label }) => {
        const isActive = key === sort.key;
        const Arrow = sort.isDown ? ArrowDown : ArrowUp;
        return (
          <button
            key={key}
            type="button"
            aria-pressed={isActive}
            onClick={() => setSort({ key, isDown: !isActive || !sort.isDown })}
          >
            {label()}
            {isActive && <Arrow size={11} aria-hidden="true" />}
          </button>
        );
      })}
      <span className={styles.gap} />
      {(['grid', 'list'] as const).map((each) => (
        <IconButton
          key={each}
          label={each === 'grid' ? traducir('Cuadrícula') : traducir('Lista')}
          size="sm"
          aria-pressed={layout === each}
          onClick={() => setLayout(each)}
        >
          {each === 'grid' ? <LayoutGrid size={14} /> : <List size={14} />}
        </IconButton>
      ))}
    </div>
  );
}

/** What can be done with folders that were chosen together. */
function Chosen({ look, lists }: Pick<FolderPanelProps, 'look' | 'lists'>) {
  const { choose, show } = useFilesActions();
  const folders = lists.folders.filter(({ id }) => look.chosen.has(id));
  const n = folders.length;
  return (
    <ChosenBar
      texto={n === 1 ? traducir('1 carpeta') : traducir('{{n}} carpetas', { n })}
      onCancel={() => choose(null)}
      onRemove={() =>
        show({
          what: 'remove',
          items: folders.map((record) => ({ type: 'document' as const, record })),
        })
      }
    />
  );
}
