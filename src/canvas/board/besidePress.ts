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
    if ((before && one.version <= before.version) || one.isDeleted || own?.isDeleted) return one;

    const frame = one.frameId && selected[one.frameId] ? here.get(one.frameId) : undefined;
    const from = frame && beginning.get(frame.id);
    if (from && isNewIn(from, one, before)) {
      const [x, y] = [one.x - (frame.x - from.x), one.y - (frame.y - from.y)];
      beginning.set(one.id, { ...one, x, y });
      return own && !isSame(own, one) ? newerThan(own, one) : one;
    }
    if (!own || !before) return one;
    const isTheirs = own.version === before.version || (isOver && own.version < one.version);
    if (isTheirs) beginning.set(one.id, { ...one });
    if (isTheirs || one.type === 'text') return one;
    const theirs = changedAlone(one, own, before);
    beginning.set(one.id, having(before, { ...theirs, version: one.version }));
    const united = having(own, theirs);
    // Pages that went on telling each other the same would never end.
    const isToldAnyway = own.version >= one.version && isSame(own, united);
    return isToldAnyway || isSame(one, united) ? one : newerThan(one, united);
  });
}

/**
 * Puts words that arrived into their shape, which their writer may have seen elsewhere. Until the shape knows of them,
 * it changes without them.
 */
export function placeWords(
  { beginning }: Press,
  received: readonly ExcalidrawElement[],
  elements: readonly ExcalidrawElement[],
): readonly ExcalidrawElement[] {
  const came = new Set(received.map(({ id }) => id));
  return elements.map((one) => {
    if (one.type !== 'text' || !one.containerId) return one;
    if (!came.has(one.id) && !came.has(one.containerId)) return one;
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

/** What somebody else changed, and nobody here. */
function changedAlone(
  theirs: ExcalidrawElement,
  own: ExcalidrawElement,
  before: ExcalidrawElement,
): Partial<ExcalidrawElement> {
  const ofOwn = new Set(changedKeys(own, before));
  const keys = changedKeys(theirs, before).filter((key) => !ofOwn.has(key));
  return Object.fromEntries(keys.map((key) => [key, theirs[key]]));
}

const isSame = (one: ExcalidrawElement, other: ExcalidrawElement) =>
  changedKeys(one, other).length === 0;

const changedKeys = (one: ExcalidrawElement, before: ExcalidrawElement) =>
  (Object.keys(one) as (keyof ExcalidrawElement)[]).filter(
    (key) =>
      !OF_EACH_CHANGE.includes(key) &&
      JSON.stringify(one[key] ?? null) !== JSON.stringify(before[key] ?? null),
  );

const having = (one: ExcalidrawElement, changes: Partial<ExcalidrawElement>) =>
  ({ ...one, ...changes }) as ExcalidrawElement;

const newerThan = (old: ExcalidrawElement, one: ExcalidrawElement): ExcalidrawElement => ({
  ...one,
  version: Math.max(old.version, one.version) + 1,
  versionNonce: Math.floor(Math.random() * 1_000_000_000),
  updated: Date.now(),
});
