/*
 * Draws the card that stands for a linked item inside a board element. The reference gives the
 * kind, and with it label, colour and icon, while `lookUpCard` gives the name and whether the item
 * is gone. The card is laid out at one fixed size and stretched by a CSS transform to fill the
 * element, and its button hands the reference back through `onOpen`.
 */
import { ExternalLink, Unlink } from 'lucide-react';
import type { CSSProperties, SyntheticEvent } from 'react';
import { useRefRegistry } from '../../editor/schema/refRegistry';
import { traducir } from '../../i18n';
import { LOOKS } from '../../items/looks';
import type { CanvasRef } from '../../records/canvas';
import { lookUpCard } from './lookUpCard';
import styles from './ReferenceCard.module.css';

const KINDS = {
  document: { label: () => traducir('Documento'), look: LOOKS.document },
  recap: { label: () => 'Recap', look: LOOKS.recap },
  canvas: { label: () => 'Canvas', look: LOOKS.canvas },
  file: { label: () => traducir('Archivo'), look: LOOKS.file },
} as const;

const [WIDTH, HEIGHT, INSET] = [240, 72, 3];

interface ReferenceCardProps {
  qvRef: CanvasRef;
  /** Of the element on the board. */
  width: number;
  height: number;
  /** That of the board. */
  workspaceId?: string;
  onOpen: (ref: CanvasRef) => void;
}

/** Another item of the workspace on a board, as it is called now. */
export function ReferenceCard({ qvRef, width, height, workspaceId, onOpen }: ReferenceCardProps) {
  useRefRegistry();
  // Whoever drew it may have named a kind that there isn't.
  const { label, look } = KINDS[qvRef.refType] ?? KINDS.file;
  const { name, isGone } = lookUpCard(qvRef, workspaceId);
  // Sizes may be negative, so only their extent counts. Zero falls back: a width of 0 gives 240,
  // and a height of 0 then gives 240 * 0.3 = 72.
  const wide = Math.abs(width) || WIDTH;
  const high = Math.abs(height) || wide * 0.3;
  // An element of 240 by 72 gives 234/240 = 0.975 across and 66/72, about 0.917, down, which
  // leaves the inset free on every side. The floor of 0.1 keeps elements smaller than the two
  // insets from a zero or mirrored scale.
  const scale = [(wide - 2 * INSET) / WIDTH, (high - 2 * INSET) / HEIGHT].map((part) =>
    Math.max(0.1, part),
  );
  const style = {
    transform: `translate(${INSET}px, ${INSET}px) scale(${scale.join()})`,
    '--kind': look.color,
  } as CSSProperties;
  const Icono = isGone ? Unlink : look.Icono;
  return (
    <div className={styles.card} data-gone={isGone || undefined} style={style}>
      <span className={styles.icon}>
        <Icono size={17} aria-hidden="true" />
      </span>
      <span className={styles.texts}>
        <small>{label()}</small>
        <strong>{name}</strong>
      </span>
      {!isGone && (
        <button
          type="button"
          title={traducir('Abrir')}
          aria-label={traducir('Abrir')}
          onPointerDown={endHere}
          onMouseDown={endHere}
          onClick={(event) => {
            endHere(event);
            onOpen(qvRef);
          }}
        >
          <ExternalLink size={14} aria-hidden="true" />
        </button>
      )}
    </div>
  );
}

/** The board would select the card, or drag it. */
const endHere = (event: SyntheticEvent) => event.stopPropagation();
