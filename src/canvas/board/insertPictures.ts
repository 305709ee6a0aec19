import { traducir } from '../../i18n';
import { prepareImageFile } from '../../items/making/prepareImageFile';
import { needsImageConversion } from '../../items/storedFile/kinds';
import { askMeanwhile } from '../../platform/askBeforeLeaving';
import { mostrarError } from '../../ui/kit';
import type { ExcalidrawElement } from '../scene/types';
import type { Board } from './context';
import { CaptureUpdateAction, mutateElement } from './library';
import { editorBehind } from './native';

const GAP = 20;

export const isPicture = (file: File): boolean =>
  file.type.startsWith('image/') ||
  needsImageConversion({ mime_type: file.type, file_name: file.name });

type Point = { x: number; y: number };

/**
 * Side by side, the first one around a place of the scene, or with its corner in another one. The component takes one at a time, and says
 * what it can't show.
 */
export const insertPictures = (
  { api, container, change }: Board,
  files: readonly File[],
  at: Point,
  corner?: Point,
): Promise<void> =>
  askMeanwhile(async () => {
    const editor = editorBehind(api, container);
    const inserted: ExcalidrawElement[] = [];
    for (const [index, file] of files.entries()) {
      const made = editor.createImageElement({ sceneX: at.x, sceneY: at.y });
      const picture = await editor.insertImageElement(made, await prepareImageFile(file));
      if (!container.isConnected) return tellMissing(files.length - index);
      if (!picture) continue;
      const before = inserted.at(-1);
      const place = before ? { x: before.x + before.width + GAP, y: inserted[0]?.y } : corner;
      if (place) mutateElement(picture as never, place as never);
      inserted.push(picture);
    }
    editor.store.shouldCaptureIncrement();
    change({
      appState: { selectedElementIds: Object.fromEntries(inserted.map(({ id }) => [id, true])) },
      capture: CaptureUpdateAction.EVENTUALLY,
    });
  });

const tellMissing = (n: number) =>
  mostrarError(
    n === 1
      ? traducir('Quedó 1 imagen sin insertar, porque se cerró el canvas.')
      : traducir('Quedaron {{n}} imágenes sin insertar, porque se cerró el canvas.', { n }),
  );
