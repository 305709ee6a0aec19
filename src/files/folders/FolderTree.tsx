import { Folder } from 'lucide-react';
import { type DragEvent, useCallback, useMemo, useState } from 'react';
import { traducir } from '../../i18n';
import { bringsFiles, DragLabel } from '../../ui/drag';
import { EstadoVacio } from '../../ui/kit';
import { Spinner } from '../../ui/Spinner';
import { useLatest } from '../../ui/useLatest';
import { droppedItem } from '../cards/carry';
import { useFilesActions, useFilesHost } from '../contexts';
import { keyOf } from '../items/items';
import type { FilesLists } from '../lists/useFilesLists';
import type { FilesLook } from '../screen/useFilesLook';
import styles from './FolderPanel.module.css';
import { FolderRow } from './FolderRow';
import { folderRows } from './folderRows';
import { useFolderDrag } from './useFolderDrag';

export function FolderTree({ look, lists }: { look: FilesLook; lists: FilesLists }) {
  const { folders, folderState } = lists;
  const { view, search, expanded, chosen, renaming } = look;
  const { canWrite } = useFilesHost();
  const { subirArchivos, move } = useFilesActions();
  const { area, label, drag, start } = useFolderDrag();
  const [isUnderFiles, setUnderFiles] = useState(false);
  const rows = useMemo(() => folderRows(folders, expanded, search), [folders, expanded, search]);

  const now = useLatest(lists.items);
  const dropInto = useCallback(
    (event: DragEvent, folder: number) => {
      if (bringsFiles(event)) return subirArchivos([...event.dataTransfer.files], folder);
      const dropped = droppedItem(event);
      const item = now().find(
        ({ type, record }) => type === dropped?.type && String(record.id) === String(dropped.id),
      );
      if (item) move(item, folder);
    },
    [now, subirArchivos, move],
  );

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the menu above offers the same for the keyboard.
    <div
      ref={area}
      className={styles.tree}
      data-choosing={chosen.size > 0 || undefined}
      data-files={isUnderFiles || undefined}
      onDragOver={(event) => {
        if (!canWrite || !bringsFiles(event)) return;
        event.preventDefault();
        event.dataTransfer.dropEffect = 'copy';
        setUnderFiles(true);
      }}
      onDragLeave={() => setUnderFiles(false)}
      onDrop={(event) => {
        setUnderFiles(false);
        if (!canWrite || !bringsFiles(event)) return;
        event.preventDefault();
        subirArchivos([...event.dataTransfer.files], null);
      }}
    >
      {folders.length === 0 && search === '' && folderState !== 'fallo' && (
        <Empty isReading={folderState === 'cargando'} canWrite={canWrite} />
      )}
      <ul className={styles.rows}>
        {rows.map((row) => (
          <FolderRow
            key={row.folder.id}
            {...row}
            isOpen={view === row.folder.id}
            isChosen={chosen.has(row.folder.id)}
            isNewest={look.newest === row.folder.id}
            isRenaming={renaming === `tree ${keyOf({ type: 'document', record: row.folder })}`}
            isDragged={drag?.folder.id === row.folder.id}
            isOver={drag?.over === row.folder.id}
            onPress={start}
            onDropItem={dropInto}
          />
        ))}
      </ul>
      {drag && <DragLabel ref={label} name={drag.folder.name || traducir('Sin título')} />}
    </div>
  );
}

const Empty = ({ isReading, canWrite }: Record<'isReading' | 'canWrite', boolean>) =>
  isReading ? (
    <div className={styles.reading}>
      <Spinner label={traducir('Cargando…')} />
    </div>
  ) : (
    <EstadoVacio
      icon={<Folder size={28} strokeWidth={1.5} aria-hidden="true" />}
      title={traducir('Sin archivos')}
      subtitle={canWrite ? traducir('Subí archivos con el botón +') : undefined}
    />
  );
