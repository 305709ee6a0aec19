import {
  AudioLines,
  Copy,
  ExternalLink,
  Link2,
  type LucideIcon,
  Pencil,
  SquareArrowOutUpRight,
  Trash2,
  X,
} from 'lucide-react';
import { type CSSProperties, type DragEvent, useState } from 'react';
import { useMayIn } from '../../backend/workspace';
import { traducir } from '../../i18n';
import { LOOKS } from '../../items/looks';
import { type Referable, referenceTo } from '../../items/references';
import { useStoredFiles } from '../../items/storedFile/useStoredFiles';
import { copyWhenKnown } from '../../platform/duringPress';
import { DragHandleIcon, setDraggedConcept } from '../../ui/drag';
import type { Ancla } from '../../ui/kit';
import { useDocsActions, useDocsHost, useDocsLists } from '../contexts';
import { InlineRename } from '../InlineRename';
import type { ItemToOpen } from '../items';
import { isOfEditor } from '../lists/fileBlocks';
import { isReferenced } from '../lists/references';
import { useShowItem } from '../tabs/useShowItem';
import { itemOf } from '../tree/rows';
import styles from './RelatedChip.module.css';

interface RelatedChipProps {
  item: Referable;
  /** The open document. */
  inside: number;
  canEdit: boolean;
  onMenu: (ancla: Ancla) => void;
}

/** An item that lies in the open document. Dragged into a text, it becomes a reference. */
export function RelatedChip({ item: row, inside, canEdit, onMenu }: RelatedChipProps) {
  const { workspaceId } = useDocsHost();
  const { refSets } = useDocsLists();
  const show = useShowItem();
  const [isRenaming, setRenaming] = useState(false);
  const item = itemOf(row);
  const { Icono, color } = LOOKS[row.type];
  const isUsed = isReferenced(refSets, item);
  const name = item.name || traducir('Sin título');

  function startDrag({ dataTransfer }: DragEvent) {
    const { concept, data, canvas } = referenceTo(row);
    dataTransfer.effectAllowed = 'copy';
    setDraggedConcept(dataTransfer, { ...concept, workspace_id: workspaceId, desde: inside });
    const types = row.type === 'file' ? data : { ...data, 'application/qv-canvas-ref': canvas };
    for (const [type, value] of Object.entries(types)) {
      dataTransfer.setData(type, JSON.stringify(value));
    }
  }

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: what can be done with the item in it.
    <span
      className={styles.chip}
      style={{ '--kind': color } as CSSProperties}
      data-used={isUsed || undefined}
      data-arrastra="referencia"
      draggable={!isRenaming}
      onDragStart={startDrag}
      onContextMenu={(event) => {
        if (row.type !== 'recap') return;
        event.preventDefault();
        onMenu({ x: event.clientX, y: event.clientY });
      }}
    >
      <DragHandleIcon size={9} alPasar />
      {isUsed ? <Link2 size={12} aria-hidden="true" /> : <Icono size={12} aria-hidden="true" />}
      {isRenaming ? (
        <InlineRename item={item} name={item.name ?? ''} onEnd={() => setRenaming(false)} />
      ) : (
        <button
          type="button"
          className={styles.name}
          title={`${name}\n${usageOf(row, isUsed, canEdit)}`}
          onClick={() => show(item)}
        >
          {name}
        </button>
      )}
      <ChipButtons row={row} item={item} canEdit={canEdit} onRename={() => setRenaming(true)} />
    </span>
  );
}

function usageOf({ type }: Referable, isUsed: boolean, canEdit: boolean): string {
  if (!isUsed && !canEdit) return traducir('No referenciado');
  if (type === 'file') {
    return isUsed
      ? traducir('Usado en el contenido de este documento')
      : traducir('No está usado en el contenido — se puede borrar');
  }
  if (isUsed) return traducir('Referenciado en el contenido');
  return type === 'document'
    ? traducir('No referenciado — arrastralo al contenido para referenciarlo')
    : traducir('No referenciado');
}

interface ChipButtonsProps {
  row: Referable;
  item: ItemToOpen;
  canEdit: boolean;
  onRename: () => void;
}

function ChipButtons({ row, item, canEdit, onRename }: ChipButtonsProps) {
  const { workspaceId } = useDocsHost();
  const actions = useDocsActions();
  const files = useStoredFiles(workspaceId);
  const isFile = row.type === 'file';
  const isMember = useMayIn(row.record.workspace_id, 'write');
  // What stands only in the text has no record to change.
  const canChange = isMember && !(isFile && isOfEditor(row.record));
  const canRename = row.type !== 'recap' && (isFile ? canChange : canEdit);
  const remove = () => actions.show({ what: 'remove', items: [item] });
  const copyAddress = () => {
    if (!isFile) return;
    const address = files.addressOf(row.record).then((known) => known ?? Promise.reject());
    copyWhenKnown(address).catch(() => {});
  };
  return (
    <span className={styles.buttons} data-always={isFile || undefined}>
      {isFile ? (
        <ChipButton
          label={traducir('Abrir en browser')}
          Icono={ExternalLink}
          onClick={() => void files.openOutside(row.record)}
        />
      ) : (
        <ChipButton
          label={traducir('Abrir')}
          Icono={SquareArrowOutUpRight}
          onClick={() => actions.open(item)}
        />
      )}
      {canRename && <ChipButton label={traducir('Renombrar')} Icono={Pencil} onClick={onRename} />}
      {isFile && (
        <ChipButton
          label={traducir('Copiar URL')}
          Icono={Copy}
          onClick={() => void copyAddress()}
        />
      )}
      {canChange && (
        <ChipButton
          label={isFile ? traducir('Eliminar adjunto') : traducir('Eliminar')}
          Icono={Trash2}
          onClick={remove}
        />
      )}
    </span>
  );
}

interface ChipButtonProps {
  label: string;
  Icono: LucideIcon;
  onClick: () => void;
}

const ChipButton = ({ label, Icono, onClick }: ChipButtonProps) => (
  <button type="button" title={label} aria-label={label} onClick={onClick}>
    <Icono size={12} />
  </button>
);

interface WrittenChipProps {
  recap: { id: number; name: string };
  onLeave: (() => void) | undefined;
}

/** The recap of a meeting in which the document was edited. */
export function WrittenChip({ recap, onLeave }: WrittenChipProps) {
  const { open } = useDocsActions();
  const name = recap.name || traducir('Sin título');
  return (
    <span className={styles.chip} style={{ '--kind': LOOKS.recap.color } as CSSProperties}>
      <AudioLines size={12} aria-hidden="true" />
      <button
        type="button"
        className={styles.name}
        title={name}
        onClick={() => open({ type: 'recap', ...recap })}
      >
        {name}
      </button>
      {onLeave && (
        <span className={styles.buttons}>
          <ChipButton label={traducir('Sacar de esta reunión')} Icono={X} onClick={onLeave} />
        </span>
      )}
    </span>
  );
}
