import { Download, FolderInput, Pencil, Trash2 } from 'lucide-react';
import { type CSSProperties, type MouseEvent, memo, useState } from 'react';
import { traducir } from '../../i18n';
import { InlineRenameInput } from '../../items/InlineRenameInput';
import { useStoredFiles } from '../../items/storedFile/useStoredFiles';
import { IconButton } from '../../ui/Button';
import { DragHandleIcon } from '../../ui/drag';
import { RowName } from '../../ui/rowName';
import { Spinner } from '../../ui/Spinner';
import { type RecapPart, useFilesActions, useFilesHost } from '../contexts';
import { type FilesItem, keyOf, nameOf } from '../items/items';
import { carry } from './carry';
import { describe } from './describe';
import { FileThumbnail } from './FileThumbnail';
import styles from './ItemCard.module.css';

export interface ItemCardProps {
  item: FilesItem;
  /** A recap has a card for each. */
  part?: RecapPart | undefined;
  /** The document that a file lies in, where that isn't clear. */
  folderName?: string | undefined;
  isRenaming: boolean;
  /** Rows have their buttons from the start, cards once somebody comes near them. */
  isRow: boolean;
}

/** An item as a card of a grid, or as a row. */
export const ItemCard = memo(function ItemCard(props: ItemCardProps) {
  const { item, part, folderName, isRenaming, isRow } = props;
  const { workspaceId, canWrite } = useFilesHost();
  const { open, rename, startRename, show } = useFilesActions();
  const { Icono, color, title, detail } = describe(item, part);
  const isOnItsWay = item.type === 'file' && item.record.subiendo === true;
  const isWhole = part !== 'summary';
  const [isWanted, setWanted] = useState(false);
  const want = () => setWanted(true);
  const icon = <Icono size={28} strokeWidth={1.5} aria-hidden="true" />;
  const onContextMenu = (event: MouseEvent) => {
    event.preventDefault();
    const at = { x: event.clientX, y: event.clientY };
    if (!isOnItsWay) show({ what: 'menu', item, at });
  };
  return (
    <RowName value={title}>
      <li
        className={styles.card}
        style={{ '--kind': color } as CSSProperties}
        data-kind={item.type}
        data-faint={isWhole ? undefined : ''}
        data-arrastra="archivo"
        draggable={isWhole && !isRenaming && !isOnItsWay}
        onDragStart={(event) => carry(event, item, workspaceId)}
        onContextMenu={onContextMenu}
        onPointerEnter={want}
        onFocus={want}
      >
        <span className={styles.band}>
          {item.type === 'file' ? <FileThumbnail file={item.record} icono={icon} /> : icon}
        </span>
        {isWhole && !isOnItsWay && (
          <span className={styles.grip}>
            <DragHandleIcon alPasar />
          </span>
        )}
        <span className={styles.texts}>
          {isRenaming && isWhole ? (
            <InlineRenameInput
              className={styles.field}
              name={nameOf(item)}
              onEnd={(name) => {
                startRename(null);
                if (name && name !== nameOf(item)) rename(item, name);
              }}
            />
          ) : (
            <button
              type="button"
              className={styles.name}
              title={title}
              disabled={isOnItsWay}
              onClick={() => open(item, part)}
            >
              <span>{title}</span>
              {'guardando' in item.record && item.record.guardando && (
                <Spinner size="xs" label={traducir('Guardando')} />
              )}
            </button>
          )}
          <span className={styles.detail}>
            {detail}
            {folderName && <span className={styles.folder}>{folderName}</span>}
          </span>
        </span>
        {/* Whoever only reads still takes a file along. */}
        {(canWrite || item.type === 'file') && isWhole && !isOnItsWay && (isRow || isWanted) && (
          <Buttons item={item} />
        )}
      </li>
    </RowName>
  );
});

function Buttons({ item }: { item: FilesItem }) {
  const { workspaceId, canWrite } = useFilesHost();
  const { startRename, show } = useFilesActions();
  const { download } = useStoredFiles(workspaceId);
  if (item.type !== 'file' && item.type !== 'canvas' && item.type !== 'recap') return null;
  const { record } = item;
  return (
    <span className={styles.buttons}>
      {item.type === 'file' && (
        <IconButton
          label={traducir('Descargar')}
          size="sm"
          onClick={() => void download(item.record)}
        >
          <Download size={13} />
        </IconButton>
      )}
      {canWrite && (
        <>
          {item.type === 'file' && (
            <IconButton
              label={traducir('Renombrar')}
              size="sm"
              onClick={() => startRename(keyOf(item))}
            >
              <Pencil size={13} />
            </IconButton>
          )}
          <IconButton
            key={record.id}
            label={item.type === 'file' ? traducir('Mover a carpeta') : traducir('Mover')}
            size="sm"
            onClick={() => show({ what: 'move', item })}
          >
            <FolderInput size={13} />
          </IconButton>
          <IconButton
            label={REMOVE[item.type]()}
            size="sm"
            onClick={() => show({ what: 'remove', items: [item] })}
          >
            <Trash2 size={13} />
          </IconButton>
        </>
      )}
    </span>
  );
}

const REMOVE = {
  file: () => traducir('Eliminar'),
  canvas: () => traducir('Eliminar canvas'),
  recap: () => traducir('Eliminar recap'),
};
