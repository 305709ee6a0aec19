/*
 * Turns something dragged from a list into a reference, and a reference into a card on the board.
 * `carriesReference` answers from the types alone, `draggedReference` reads the data, and
 * `insertCanvasRef` places the result. The card is an embeddable element that carries its
 * reference twice, as a link and in `customData`.
 */
import type { CanvasRef } from '../../records/canvas';
import { isRecord } from '../../records/isRecord';
import type { Board } from '../board/context';
import { restoreElements } from '../board/library';
import { linkOf } from '../scene/references';

const [WIDTH, HEIGHT] = [240, 72];
const REF_TYPE = 'application/qv-canvas-ref';
const FILE_TYPE = 'application/qv-file';

/**
 * Browsers keep the data of a drag unreadable until the drop, but list its types throughout, so
 * this also works while dragging over the board.
 */
export const carriesReference = ({ types }: DataTransfer): boolean =>
  types.includes(REF_TYPE) || types.includes(FILE_TYPE);

/** What is dragged from a list of the workspace; null where that can't be read. */
export function draggedReference(transfer: DataTransfer): CanvasRef | null {
  const ref = readRecord(transfer.getData(REF_TYPE));
  if (ref) return ref as unknown as CanvasRef;
  const file = readRecord(transfer.getData(FILE_TYPE));
  if (!file) return null;
  const { fileId, url, name, mime } = file as Record<string, string>;
  // A file without an id of its own goes by its address; with neither there is nothing to refer
  // to.
  const id = fileId || url;
  if (!id) return null;
  return { refType: 'file', id, title: name ?? '', ...(url && { url }), ...(mime && { mime }) };
}

/**
 * A type that isn't in the transfer reads as an empty text, which `JSON.parse` rejects, so absent
 * and malformed data both end as null.
 */
function readRecord(text: string): Record<string, unknown> | null {
  try {
    const value: unknown = JSON.parse(text);
    return isRecord(value) ? value : null;
  } catch {
    return null;
  }
}

/** As a card in the middle of which the pointer was. */
export function insertCanvasRef(
  { api, canEdit, change, container, toScene }: Board,
  ref: CanvasRef,
  clientX?: number,
  clientY?: number,
) {
  if (!canEdit) return;
  const place = container.getBoundingClientRect();
  // Without a pointer position the card goes to the middle of the container. `??` keeps a
  // coordinate of 0, which is a real place. A scene point of 500, 300 puts the card's corner at
  // 380, 264.
  const at = toScene(
    clientX ?? place.left + place.width / 2,
    clientY ?? place.top + place.height / 2,
  );
  const [card] = restoreElements(
    [
      {
        type: 'embeddable',
        x: at.x - WIDTH / 2,
        y: at.y - HEIGHT / 2,
        width: WIDTH,
        height: HEIGHT,
        strokeColor: 'transparent',
        backgroundColor: 'transparent',
        roughness: 0,
        strokeStyle: 'solid',
        strokeWidth: 1,
        roundness: null,
        link: linkOf(ref),
        customData: { qvRef: ref },
      },
    ] as never,
    null,
  );
  if (card) change({ elements: [...api.getSceneElementsIncludingDeleted(), card] });
}
