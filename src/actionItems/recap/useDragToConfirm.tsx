import { type ComponentProps, type DragEvent, useState } from 'react';
import { traducir } from '../../i18n';
import { DragHandleIcon } from '../../ui/drag';
import { dragProposal } from '../dragged';
import type { ItemOfRecap } from '../store/leftovers';
import type { ItemChanges } from '../store/useItemChanges';
import styles from './RecapActionItemsSection.module.css';

type Marked = ComponentProps<'div'> & { 'data-arrastra'?: string; 'data-suelta'?: string };

/** Dropped among the tasks, a proposal is confirmed. Nothing else is taken there. */
export function useDragToConfirm(
  workspaceId: string,
  proposals: readonly ItemOfRecap[],
  on: ItemChanges,
) {
  const [draggedId, setDraggedId] = useState<string | null>(null);
  const [isOver, setOver] = useState(false);
  const forget = () => {
    setDraggedId(null);
    setOver(false);
  };

  const rowProps = (r: ItemOfRecap, isFixed: boolean): Marked =>
    isFixed
      ? { className: styles.proposal }
      : {
          className: styles.proposal,
          draggable: true,
          'data-arrastra': 'propuesta',
          title: traducir('Arrastrala a «Ya son tareas» para crearla'),
          style: draggedId === r.id ? { opacity: 0.4 } : undefined,
          onDragStart(event: DragEvent) {
            // A chip inside is dragged by itself.
            if (event.target !== event.currentTarget) return;
            dragProposal(event, r, workspaceId);
            setDraggedId(r.id);
          },
          onDragEnd: forget,
        };

  const zoneProps: Marked = {
    className: styles.zone,
    'data-suelta': 'propuesta',
    onDragOver(event) {
      if (!draggedId) return;
      event.preventDefault();
      event.dataTransfer.dropEffect = 'move';
      setOver(true);
    },
    onDragLeave({ currentTarget, relatedTarget }) {
      if (!currentTarget.contains(relatedTarget as Node | null)) setOver(false);
    },
    onDrop(event) {
      if (!draggedId) return;
      event.preventDefault();
      const dropped = proposals.find(({ id }) => id === draggedId);
      forget();
      if (dropped) void on.alternar(dropped);
    },
  };

  return {
    rowProps,
    zoneProps,
    handle: (
      <span className={styles.grip}>
        <DragHandleIcon size={12} alPasar />
      </span>
    ),
    overlay: draggedId && (
      <div className={styles.overlay} data-over={isOver || undefined}>
        <span>{traducir('Soltá acá para crear la tarea')}</span>
      </div>
    ),
  };
}
