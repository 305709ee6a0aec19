import { useEffect, useEffectEvent } from 'react';
import { traducir } from '../../i18n';
import { newUuid } from '../../platform/uuid';
import type { CanvasRef } from '../../records/canvas';
import { diagramFileKind, holdsDrawio } from '../../records/diagramFile';
import { textoDeError } from '../../ui/textoDeError';
import { carriesReference, draggedReference, insertCanvasRef } from '../cards/insertReference';
import { boxAround } from '../controls/placeBar';
import { withFreshIds } from '../importing/freshIds';
import { addToScene, movedBy } from '../templates/insertTemplate';
import { type Board, useBoard } from './context';
import { insertPictures, isPicture } from './insertPictures';
import { pasteWithPictures } from './pasteWithPictures';

type InsertRef = CustomEvent<{ ref: CanvasRef; clientX: number; clientY: number }>;

/** Items of the workspace, and what was made elsewhere, that are dropped on the board or pasted there. */
export function useDrops() {
  const board = useBoard();
  const { container } = board;

  const onDragOver = useEffectEvent((event: DragEvent) => {
    const { dataTransfer } = event;
    if (!dataTransfer) return;
    if (!carriesReference(dataTransfer) && !dataTransfer.types.includes('Files')) return;
    event.preventDefault();
    dataTransfer.dropEffect = 'copy';
  });
  const onDrop = useEffectEvent((event: DragEvent) => {
    const { dataTransfer, clientX, clientY } = event;
    if (!dataTransfer) return;
    const isReference = carriesReference(dataTransfer);
    if (!isReference && !dataTransfer.types.includes('Files')) return;
    const files = [...dataTransfer.files];
    // The component would insert the drag's text, and only the first of several pictures.
    event.preventDefault();
    event.stopPropagation();
    if (!board.canEdit) return;
    if (isReference) {
      const ref = draggedReference(dataTransfer);
      if (ref) insertCanvasRef(board, ref, clientX, clientY);
      return;
    }
    const pictures = files.filter(isPicture);
    const others = files.filter((file) => !isPicture(file));
    if (pictures.length > 0) void insertPictures(board, pictures, board.toScene(clientX, clientY));
    if (others.length > 0) void importDropped(board, others, clientX, clientY);
  });
  const onPaste = useEffectEvent((event: ClipboardEvent) => {
    if (!board.canEdit || !pasteWithPictures(board, event)) return;
    event.preventDefault();
    event.stopPropagation();
  });
  const onInsert = useEffectEvent((event: Event) => {
    const { ref, clientX, clientY } = (event as InsertRef).detail;
    insertCanvasRef(board, ref, clientX, clientY);
  });

  useEffect(() => {
    container.addEventListener('dragover', onDragOver, true);
    container.addEventListener('drop', onDrop, true);
    container.addEventListener('paste', onPaste, true);
    container.addEventListener('qv-canvas-insert-ref', onInsert);
    return () => {
      container.removeEventListener('dragover', onDragOver, true);
      container.removeEventListener('drop', onDrop, true);
      container.removeEventListener('paste', onPaste, true);
      container.removeEventListener('qv-canvas-insert-ref', onInsert);
    };
  }, [container]);
}

async function importDropped(board: Board, files: File[], clientX: number, clientY: number) {
  const { api, notify, toScene } = board;
  const file = files.find(({ name }) => diagramFileKind(name));
  if (!file) {
    const text = traducir('En el canvas se sueltan diagramas .drawio, .mmd y .excalidraw.');
    return notify('err', text, 5_000);
  }
  try {
    if (diagramFileKind(file.name) === 'maybe-drawio' && !holdsDrawio(await file.text())) {
      return notify('err', traducir('Ese .xml no parece un diagrama de draw.io.'));
    }
    const { importDiagramFile } = await import('../importing/importDiagram');
    const imported = await importDiagramFile(file);
    if (imported.elements.length === 0) {
      return notify('err', traducir('No se encontró nada para importar.'));
    }
    const fresh = withFreshIds(imported.elements, api.getSceneElementsIncludingDeleted(), newUuid);
    const { left, top } = boxAround(fresh);
    const at = toScene(clientX, clientY);
    if (imported.files) api.addFiles(Object.values(imported.files));
    addToScene(board, movedBy(fresh, at.x - left, at.y - top));
    const n = fresh.length;
    const from = { n, archivo: file.name };
    notify(
      'ok',
      n === 1
        ? traducir('Importado: 1 elemento desde {{archivo}}', from)
        : traducir('Importado: {{n}} elementos desde {{archivo}}', from),
    );
  } catch (error) {
    console.error('[canvas import]', error);
    notify('err', textoDeError(error, traducir('No se pudo importar el archivo.')), 6_000);
  }
}
