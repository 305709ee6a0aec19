import { htmlToElement } from '../../editor/htmlToElement';
import { traducir } from '../../i18n';
import { askMeanwhile } from '../../platform/askBeforeLeaving';
import { pictureFileAt } from '../../platform/pictureFileAt';
import { boxAround } from '../controls/placeBar';
import type { Board } from './context';
import { insertPictures } from './insertPictures';
import { editorBehind } from './native';

const GAP = 20;

/**
 * What was copied from a web page with pictures in it. The component would fetch these, which the page may not, and
 * leave out the words. Answers whether there was any such thing.
 */
export function pasteWithPictures(
  board: Board,
  { clipboardData, target }: ClipboardEvent,
): boolean {
  const isWriting = target instanceof Element && target.matches('input, textarea');
  if (!clipboardData || clipboardData.files.length > 0 || isWriting) return false;
  const pictures = [...htmlToElement(clipboardData.getData('text/html')).querySelectorAll('img')]
    .map((image) => image.getAttribute('src') ?? '')
    .filter((address) => /^(?:https?:|data:image\/)/i.test(address));
  if (pictures.length === 0) return false;

  const { api, container, toScene } = board;
  const editor = editorBehind(api, container);
  const { x, y } = editor.lastViewportPosition;
  // The component takes no paste there, either.
  if (!(document.elementFromPoint(x, y) instanceof HTMLCanvasElement)) return false;
  const known = new Set(api.getSceneElements());
  // Texts of the application come as Markdown, which names its pictures.
  const text = clipboardData.getData('text/plain').replace(/!\[[^\]]*\]\([^)]*\)/g, '');
  editor.addTextFromPaste(text.trim());
  const words = api.getSceneElements().filter((one) => !known.has(one));
  const { left, bottom } = boxAround(words);
  const below = words.length > 0 ? { x: left, y: bottom + GAP } : undefined;
  void askMeanwhile(async () => {
    const read = await Promise.allSettled(pictures.map(pictureFileAt));
    const files = read.flatMap((each) => (each.status === 'fulfilled' ? [each.value] : []));
    const missing = pictures.length - files.length;
    if (missing > 0) board.notify('err', textOf(missing), 6_000);
    await insertPictures(board, files, toScene(x, y), below);
  });
  return true;
}

const textOf = (n: number) =>
  n === 1
    ? traducir('Quedó 1 imagen sin pegar: su página no deja copiarla así. Copiala sola.')
    : traducir(
        'Quedaron {{n}} imágenes sin pegar: su página no deja copiarlas así. Copialas de a una.',
        { n },
      );
