import { ChevronDown, Pencil, X } from 'lucide-react';
import { useMemo, useRef, useState } from 'react';
import { traducir } from '../../i18n';
import { documentTree } from '../../records/documentTree';
import { IconButton } from '../../ui/Button';
import { useDropDown } from '../../ui/floating';
import { useOverlay } from '../../ui/overlays';
import type { TipoDeItem } from './destinations';
import { type FolderToChoose, ListaDeDocumentos } from './ListaDeDocumentos';
import styles from './ParentDocPicker.module.css';
import { documentPathLabel } from './paths';

export interface ParentDocPickerProps {
  /** What lies in one of them, or is to. */
  type: TipoDeItem;
  /** What can be chosen; also tells where each lies. */
  documents?: readonly FolderToChoose[];
  /** The id of the chosen document as text, empty for none. */
  value: string;
  /** Gets the same. Whoever shows the picker saves it. */
  onChange: (id: string) => void;
  /** How no document is called. */
  placeholder?: string;
  /** The least width of the list. */
  width?: number;
  iconOnly?: boolean;
  /** With `iconOnly`, the button while nothing is chosen. */
  addLabel?: string;
}

const ROOM = 340;

/** Chooses the document in which an item lies. */
export function ParentDocPicker({
  type,
  documents = [],
  value,
  onChange,
  placeholder = traducir('Sin documento padre'),
  width = 300,
  iconOnly = false,
  addLabel = traducir('+ padre'),
}: ParentDocPickerProps) {
  const tree = useMemo(() => documentTree(documents), [documents]);
  const control = useRef<HTMLSpanElement>(null);
  const popover = useRef<HTMLDivElement>(null);
  const [isOpen, setOpen] = useState(false);
  useOverlay({
    open: isOpen,
    inside: [control, popover],
    press: 'pass',
    onClose: () => setOpen(false),
  });
  const placement = useDropDown({
    open: isOpen,
    trigger: control,
    room: ROOM,
    width: (trigger) => Math.max(width, trigger.width),
  });

  const chosen = value ? tree.get(value) : undefined;
  const invitation = chosen
    ? traducir('Cambiar documento padre')
    : traducir('Elegir documento padre');
  const open = () => setOpen(true);
  const choose = (id: string) => {
    setOpen(false);
    onChange(id);
  };
  return (
    <span ref={control} className={styles.control}>
      {!(iconOnly && chosen) && (
        <button
          type="button"
          className={iconOnly ? styles.add : styles.choice}
          title={invitation}
          aria-haspopup="dialog"
          aria-expanded={isOpen}
          onClick={open}
        >
          <span>
            {chosen ? documentPathLabel(tree, chosen.id) : iconOnly ? addLabel : placeholder}
          </span>
          {!iconOnly && !chosen && <ChevronDown size={12} aria-hidden="true" />}
        </button>
      )}
      {chosen && (
        <>
          <IconButton
            label={invitation}
            size="sm"
            className={styles.mark}
            aria-expanded={isOpen}
            onClick={open}
          >
            <Pencil size={12} />
          </IconButton>
          <IconButton
            label={traducir('Quitar documento padre')}
            size="sm"
            className={`${styles.mark} ${styles.remove}`}
            onClick={() => choose('')}
          >
            <X size={13} />
          </IconButton>
        </>
      )}
      {placement && (
        <ListaDeDocumentos
          ref={popover}
          type={type}
          tree={tree}
          documents={documents}
          value={value}
          placeholder={placeholder}
          placement={placement}
          onElegir={choose}
        />
      )}
    </span>
  );
}
