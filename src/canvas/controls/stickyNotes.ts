import { flushSync } from 'react-dom';
import type { Board } from '../board/context';
import { CaptureUpdateAction, mutateElement, restoreElements } from '../board/library';
import type { editorBehind } from '../board/native';
import type { ExcalidrawElement } from '../scene/types';
import { selectedOf } from './selection';

const SIZE = 200;
const GAP = 24;
const INK = '#1a1a1a';

type Editor = ReturnType<typeof editorBehind>;
type Point = { x: number; y: number };

const isSticky = ({ customData, isDeleted }: ExcalidrawElement) =>
  customData?.qvSticky === true && !isDeleted;

const noteAt = ({ x, y }: Point, backgroundColor: string) =>
  restoreElements(
    [
      {
        type: 'rectangle',
        x: Math.round(x - SIZE / 2),
        y: Math.round(y - SIZE / 2),
        width: SIZE,
        height: SIZE,
        backgroundColor,
        strokeColor: 'transparent',
        fillStyle: 'solid',
        strokeStyle: 'solid',
        strokeWidth: 1,
        roughness: 0,
        roundness: null,
        customData: { qvSticky: true },
      },
    ] as never,
    null,
  )[0];

/** Puts a note into the scene and opens it to be written in. Answers its id. */
export function placeNote(
  { api, change }: Board,
  editor: Editor,
  centre: Point,
  color: string,
): string | null {
  const note = noteAt(centre, color);
  if (!note) return null;
  // Drawn first: the words would otherwise land in what was selected before.
  flushSync(() =>
    change({
      elements: [...api.getSceneElementsIncludingDeleted(), note],
      appState: { selectedElementIds: { [note.id]: true } },
    }),
  );
  api.setActiveTool({ type: 'selection' });
  const there = api.getSceneElements().find(({ id }) => id === note.id);
  editor.startTextEditing({ sceneX: centre.x, sceneY: centre.y, container: there });
  const text = api.getAppState().editingTextElement;
  if (text) mutateElement(text as never, { strokeColor: INK, fontSize: 20 } as never);
  api.updateScene({ captureUpdate: CaptureUpdateAction.NEVER });
  return note.id;
}

/** The note that Tab goes on from: the selected one, or the last that was placed. */
export function sourceNote({ api }: Board, last: string | null): ExcalidrawElement | undefined {
  const elements = api.getSceneElements();
  const selected = selectedOf(elements, api.getAppState().selectedElementIds);
  return selected.find(isSticky) ?? elements.find((one) => one.id === last && isSticky(one));
}

/** Beside or below it, as far away as notes of one row are from each other. */
export function nextCentre(source: ExcalidrawElement, isBelow: boolean): Point {
  const [width, height] = [Math.abs(source.width) || SIZE, Math.abs(source.height) || SIZE];
  const [x, y] = [source.x + width / 2, source.y + height / 2];
  return isBelow
    ? { x, y: y + height / 2 + GAP + SIZE / 2 }
    : { x: x + width / 2 + GAP + SIZE / 2, y };
}
