import { type DragEvent, type ReactNode, useState } from 'react';
import { traducir } from '../../i18n';
import { DragHandleIcon, setDraggedConcept } from '../../ui/drag';
import { canReorder, type LooseEntry, looseItemDragRecord, looseItemKey } from './entries';
import styles from './LooseItemsPanel.module.css';

/** The drag under way, which the board behind the panel shares. */
export interface ArrastreDeSueltos {
  item: LooseEntry | null;
  empezarItem: (entry: LooseEntry) => void;
  terminar: () => void;
}

export type Posicion = 'antes' | 'despues';

interface LooseItemDragWrapperProps {
  x: LooseEntry;
  arrastre: ArrastreDeSueltos | null;
  onMover: (dragged: LooseEntry, target: LooseEntry, position: Posicion) => void;
  children: ReactNode;
}

/** Lets an entry be dragged out of the panel, or to another place in it. */
export function LooseItemDragWrapper({
  x,
  arrastre,
  onMover,
  children,
}: LooseItemDragWrapperProps) {
  const [marker, setMarker] = useState<Posicion | null>(null);
  if (!arrastre) return children;

  const { item: dragged } = arrastre;
  const takes = canReorder(dragged, x);
  const kind = x.tipo === 'tarea' ? 'tarea' : 'propuesta';
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: its place can also be chosen in the row.
    <div
      draggable
      className={styles.entry}
      title={traducir('Arrastralo sobre un proyecto o watchlist para mandarlo ahí')}
      data-arrastra={kind}
      data-suelta={takes ? kind : undefined}
      data-dragged={(dragged && looseItemKey(dragged) === looseItemKey(x)) || undefined}
      data-marker={(takes && marker) || undefined}
      onDragStart={(event) => {
        event.stopPropagation();
        event.dataTransfer.setData('text/plain', looseItemKey(x));
        setDraggedConcept(event.dataTransfer, looseItemDragRecord(x));
        event.dataTransfer.effectAllowed = 'move';
        arrastre.empezarItem(x);
      }}
      onDragEnd={() => {
        setMarker(null);
        arrastre.terminar();
      }}
      onDragOver={(event) => {
        if (!takes) return;
        event.preventDefault();
        event.dataTransfer.dropEffect = 'move';
        setMarker(positionOf(event));
      }}
      onDragLeave={({ currentTarget, relatedTarget }) => {
        if (!currentTarget.contains(relatedTarget as Node | null)) setMarker(null);
      }}
      onDrop={(event) => {
        if (!takes || !dragged) return;
        event.preventDefault();
        event.stopPropagation();
        setMarker(null);
        arrastre.terminar();
        onMover(dragged, x, positionOf(event));
      }}
    >
      {kind === 'propuesta' && (
        <span className={styles.grip}>
          <DragHandleIcon size={12} alPasar />
        </span>
      )}
      {children}
    </div>
  );
}

function positionOf({ currentTarget, clientY }: DragEvent): Posicion {
  const { top, height } = currentTarget.getBoundingClientRect();
  return clientY < top + height / 2 ? 'antes' : 'despues';
}
