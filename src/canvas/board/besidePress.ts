import { placeInShape } from '../geometry/fitText';
import type { AppState, ExcalidrawElement } from '../scene/types';

/** What somebody dragged or resized last on this page. */
export interface Press {
  /** All elements as they were then, by their ids, with what others changed in them since. */
  beginning: Map<string, ExcalidrawElement>;
  /** Whatever is newer now comes from somebody who has seen where it was left. */
  isOver: boolean;
}

/**
 * What others write and draw while somebody drags a shape or a frame here. Each movement makes that one newer than
 * what arrives, which counts all the same: words, a colour, the stroke that is being drawn in the frame.
 *
 * The component moves everything from where it was at the beginning of the press, and what it doesn't know from then
 * by the whole way each time. So what goes along from now on is noted there.
 */
export function besidePress(
  { beginning, isOver }: Press,
  received: readonly ExcalidrawElement[],
  elements: readonly ExcalidrawElement[],
  selected: AppState['selectedElementIds'],
): ExcalidrawElement[] {
  const here = new Map(elements.map((one) => [one.id, one]));
  return received.map((one) => {
    const own = here.get(one.id);
    const before = beginning.get(one.id);
    const isOld = before && one.version <= before.version;
    if (isOld || (isOver && own && own.version < one.version)) return one;

    const frame = one.frameId && selected[one.frameId] ? here.get(one.frameId) : undefined;
    const from = frame && beginning.get(frame.id);
    if (from && isNewIn(from, one, before)) {
      const [x, y] = [one.x - (frame.x - from.x), one.y - (frame.y - from.y)];
      beginning.set(one.id, { ...one, x, y });
      return own ? newerThan(own, one) : one;
    }
    const isOfBoth = own && before && own.version !== before.version;
    if (!isOfBoth || one.type === 'text' || one.isDeleted || own.isDeleted) return one;
    const theirs = changedAlone(one, own, before);
    beginning.set(one.id, having(before, { ...theirs, version: one.version }));
    return newerThan(one, having(own, theirs));
  });
}

/** Puts words that arrived into their shape, which their writer may have seen elsewhere. */
export function placeWords(
  { beginning }: Press,
  received: readonly ExcalidrawElement[],
  elements: readonly ExcalidrawElement[],
): readonly ExcalidrawElement[] {
  const came = new Set(received.map(({ id }) => id));
  return elements.map((one) => {
    if (one.type !== 'text' || !one.containerId || !came.has(one.id)) return one;
    const from = beginning.get(one.containerId);
    const shape = elements.find(({ id }) => id === one.containerId);
    if (!from || !shape || shape.type === 'arrow') return one;
    beginning.set(one.id, { ...one, ...placeInShape(one, from) });
    const { x, y } = placeInShape(one, shape);
    const isThere = Math.hypot(x - one.x, y - one.y) < 1;
    return isThere ? one : newerThan(one, { ...one, x, y });
  });
}

/** Drawn or brought there since, or still being drawn. */
const isNewIn = (frame: ExcalidrawElement, one: ExcalidrawElement, before?: ExcalidrawElement) =>
  before?.frameId !== frame.id ||
  (one.type !== 'text' && (before.width !== one.width || before.height !== one.height));

const OF_EACH_CHANGE = ['version', 'versionNonce', 'updated'];

/** What nobody changed here. */
function changedAlone(
  theirs: ExcalidrawElement,
  own: ExcalidrawElement,
  before: ExcalidrawElement,
): Partial<ExcalidrawElement> {
  const isSame = (one: unknown, other: unknown) =>
    JSON.stringify(one ?? null) === JSON.stringify(other ?? null);
  const keys = Object.keys(theirs) as (keyof ExcalidrawElement)[];
  const changed = keys.filter(
    (key) =>
      !OF_EACH_CHANGE.includes(key) &&
      !isSame(theirs[key], before[key]) &&
      isSame(own[key], before[key]),
  );
  return Object.fromEntries(changed.map((key) => [key, theirs[key]]));
}

const having = (one: ExcalidrawElement, changes: Partial<ExcalidrawElement>) =>
  ({ ...one, ...changes }) as ExcalidrawElement;

const newerThan = (old: ExcalidrawElement, one: ExcalidrawElement): ExcalidrawElement => ({
  ...one,
  version: Math.max(old.version, one.version) + 1,
  versionNonce: Math.floor(Math.random() * 1_000_000_000),
  updated: Date.now(),
});
