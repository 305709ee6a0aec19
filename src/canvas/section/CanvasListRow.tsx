import { Shapes } from 'lucide-react';
import type { DragEvent } from 'react';
import { traducir } from '../../i18n';
import { InlineRenameInput } from '../../items/InlineRenameInput';
import type { Canvas } from '../../records/canvas';
import { bringIntoView } from '../../ui/bringIntoView';
import { setDraggedConcept } from '../../ui/drag';
import { Spinner } from '../../ui/Spinner';
import styles from './CanvasList.module.css';

interface CanvasListRowProps {
  canvas: Canvas;
  workspaceId: string;
  /** The name of the document that it lies in. */
  parent: string | undefined;
  isOpen: boolean;
  isChosen: boolean;
  isRenaming: boolean;
  /** Gets an empty text where the name stays. */
  onRename: (name: string) => void;
  onPress: (canvas: Canvas, adds: boolean) => void;
  onMenu: (x: number, y: number) => void;
}

export function CanvasListRow({ canvas, parent, isRenaming, ...on }: CanvasListRowProps) {
  const name = canvas.name || traducir('Sin título');
  return (
    <li ref={on.isOpen ? bringIntoView : undefined}>
      {isRenaming ? (
        <InlineRenameInput
          className={styles.field}
          name={canvas.name}
          placeholder={traducir('Nuevo canvas…')}
          onEnd={on.onRename}
        />
      ) : (
        <button
          type="button"
          className={styles.row}
          data-arrastra="referencia-lienzo"
          draggable
          aria-current={on.isOpen || on.isChosen || undefined}
          onDragStart={(event) => carry(event, canvas, on.workspaceId)}
          onClick={({ metaKey, ctrlKey }) => on.onPress(canvas, metaKey || ctrlKey)}
          onContextMenu={(event) => {
            event.preventDefault();
            on.onMenu(event.clientX, event.clientY);
          }}
        >
          <Shapes size={14} aria-hidden="true" />
          <span className={styles.name}>{name}</span>
          {canvas.guardando && <Spinner size="xs" label={traducir('Guardando')} />}
          {parent && <span className={styles.parent}>{parent}</span>}
        </button>
      )}
    </li>
  );
}

/** Onto a board it becomes a card, in a text a reference. */
function carry({ dataTransfer }: DragEvent, { id, name, parent_document_id }: Canvas, ws: string) {
  const title = name || 'Canvas';
  setDraggedConcept(dataTransfer, {
    tipo: 'canvas',
    id,
    workspace_id: ws,
    titulo: title,
    desde: parent_document_id,
  });
  const ref = JSON.stringify({ refType: 'canvas', id, title });
  dataTransfer.setData('application/qv-canvas-ref', ref);
  dataTransfer.setData('application/qv-canvasref', JSON.stringify({ canvasId: id, title }));
  dataTransfer.effectAllowed = 'copy';
}
