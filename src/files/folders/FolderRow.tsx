import { ChevronRight, Folder, FolderOpen } from 'lucide-react';
import {
  type CSSProperties,
  type DragEvent,
  type MouseEvent,
  memo,
  type PointerEvent,
  useState,
} from 'react';
import { traducir } from '../../i18n';
import { InlineRenameInput } from '../../items/InlineRenameInput';
import type { Document } from '../../records/document';
import { bringIntoView } from '../../ui/bringIntoView';
import { useFilesActions, useFilesHost } from '../contexts';
import styles from './FolderPanel.module.css';
import type { FolderRowOf } from './folderRows';

interface FolderRowProps extends FolderRowOf {
  isOpen: boolean;
  isChosen: boolean;
  /** Shows however long the list is. */
  isNewest: boolean;
  isRenaming: boolean;
  isDragged: boolean;
  /** Another folder is held over it. */
  isOver: boolean;
  onPress: (event: PointerEvent, folder: Document) => void;
  onDropItem: (event: DragEvent, folder: number) => void;
}

export const FolderRow = memo(function FolderRow(props: FolderRowProps) {
  const { folder, depth, isExpanded, isOpen, isChosen, isRenaming, onPress, onDropItem } = props;
  const { canWrite } = useFilesHost();
  const { look, toggleExpanded, choose, rename, startRename, show } = useFilesActions();
  const [isUnderDrag, setUnderDrag] = useState(false);
  const isHighlighted = isOpen || isChosen;
  const Icono = isHighlighted ? FolderOpen : Folder;
  const item = { type: 'document', record: folder } as const;

  const press = ({ metaKey, ctrlKey }: MouseEvent) => {
    if (metaKey || ctrlKey) return choose(folder.id);
    choose(null);
    look(folder.id);
    if (isExpanded !== null) toggleExpanded(folder.id);
  };
  const drops = canWrite && {
    onDragOver(event: DragEvent) {
      event.preventDefault();
      event.stopPropagation();
      setUnderDrag(true);
    },
    onDragLeave({ currentTarget, relatedTarget }: DragEvent) {
      if (!currentTarget.contains(relatedTarget as Node | null)) setUnderDrag(false);
    },
    onDrop(event: DragEvent) {
      event.preventDefault();
      event.stopPropagation();
      setUnderDrag(false);
      onDropItem(event, folder.id);
    },
  };
  const row = {
    className: styles.row,
    style: { '--depth': depth } as CSSProperties,
    'data-folder-id': folder.id,
  };
  if (isRenaming) {
    return (
      <li {...row}>
        <span className={styles.expander} />
        <Icono size={14} aria-hidden="true" />
        <InlineRenameInput
          className={styles.field}
          name={folder.name}
          onEnd={(name) => {
            startRename(null);
            if (name && name !== folder.name) rename(item, name);
          }}
        />
      </li>
    );
  }
  return (
    <li ref={props.isNewest ? bringIntoView : undefined}>
      <button
        {...row}
        {...drops}
        type="button"
        data-suelta="archivo carpeta"
        data-over={props.isOver || isUnderDrag || undefined}
        data-dragged={props.isDragged || undefined}
        aria-expanded={isExpanded ?? undefined}
        aria-current={isHighlighted || undefined}
        data-chosen={isChosen || undefined}
        onClick={press}
        onPointerDown={(event) => {
          if (canWrite && event.button === 0) onPress(event, folder);
        }}
        onContextMenu={(event) => {
          event.preventDefault();
          show({ what: 'folderMenu', folder, at: { x: event.clientX, y: event.clientY } });
        }}
      >
        <span className={styles.expander}>
          {isExpanded !== null && <ChevronRight size={12} data-open={isExpanded || undefined} />}
        </span>
        <Icono size={14} aria-hidden="true" />
        <span className={styles.name}>{folder.name || traducir('Sin título')}</span>
      </button>
    </li>
  );
});
