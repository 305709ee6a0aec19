/*
 * Reduces the selected elements to one summary of what they share. selectedOf and textsOf pick the
 * live elements by a map of ids, summaryOf sorts them into shapes, fillable shapes, lines and
 * texts, and common compares a field within the group it belongs to.
 */
import type {
  ExcalidrawLinearElement,
  ExcalidrawTextElement,
} from '@excalidraw/excalidraw/element/types';
import { isReference } from '../scene/references';
import type { ExcalidrawElement } from '../scene/types';

/** A value that all have, or null where they differ. */
function common<Item, Value>(items: readonly Item[], read: (item: Item) => Value): Value | null {
  const [first, ...others] = items;
  // An empty group gives null too, just as differing values do; the has flags of the summary tell
  // the two apart.
  if (first === undefined) return null;
  const value = read(first);
  // Compared by identity, so read should give a primitive: two equal objects would count as
  // different.
  return others.every((item) => read(item) === value) ? value : null;
}

export const isText = (element: ExcalidrawElement): element is ExcalidrawTextElement =>
  element.type === 'text';
export const isLinear = (element: ExcalidrawElement): element is ExcalidrawLinearElement =>
  element.type === 'arrow' || element.type === 'line';
const isFillable = (element: ExcalidrawElement) => !isText(element) && !isLinear(element);

export type SelectedIds = Readonly<Record<string, unknown>>;

/**
 * Follows the order of the scene, not that of the ids; an id mapped to false isn't selected.
 */
export const selectedOf = (elements: readonly ExcalidrawElement[], ids: SelectedIds) =>
  elements.filter(({ id, isDeleted }) => ids[id] && !isDeleted);

/** Those selected by themselves, and those in a selected shape. */
export const textsOf = (elements: readonly ExcalidrawElement[], ids: SelectedIds) =>
  elements
    .filter(isText)
    .filter(
      ({ id, containerId, isDeleted }) => !isDeleted && (containerId ? ids[containerId] : ids[id]),
    );

export type SelectionSummary = NonNullable<ReturnType<typeof summaryOf>>;

/** What the bar over a selection can show and change of it; null where there is nothing for it. */
export function summaryOf(elements: readonly ExcalidrawElement[], ids: SelectedIds) {
  const selected = selectedOf(elements, ids);
  if (selected.length === 0 || selected.every(isReference)) return null;
  // Whatever isn't text, so lines count, and so do cards in a mixed selection.
  const shapes = selected.filter((element) => !isText(element));
  const fillable = selected.filter(isFillable);
  const linear = selected.filter(isLinear);
  const texts = textsOf(elements, ids);
  // Happens when just a label is selected and its shape isn't: textsOf goes by the container
  // there.
  if (shapes.length === 0 && texts.length === 0) return null;
  // Where values differ, stroke and background colours fall back to the first element's and
  // opacity to 100; roundness and textColor take the first without comparing. Other compared
  // values stay null, such as strokeWidth for 2 and 4.
  return {
    ids: selected.map(({ id }) => id),
    hasShape: shapes.length > 0,
    hasFill: fillable.length > 0,
    hasArrow: linear.length > 0,
    hasTxt: texts.length > 0,
    enGrupo: selected.some(({ groupIds }) => groupIds.length > 0),
    strokeColor: common(shapes, (one) => one.strokeColor) ?? shapes[0]?.strokeColor ?? null,
    strokeWidth: common(shapes, (one) => (one.strokeColor === 'transparent' ? 0 : one.strokeWidth)),
    strokeStyle: common(shapes, (one) => one.strokeStyle),
    opacity: common(selected, (one) => one.opacity) ?? 100,
    backgroundColor:
      common(fillable, (one) => one.backgroundColor) ?? fillable[0]?.backgroundColor ?? null,
    fillStyle: common(fillable, (one) => one.fillStyle),
    roundness: fillable[0]?.roundness ?? null,
    startArrowhead: common(linear, (one) => one.startArrowhead),
    endArrowhead: common(linear, (one) => one.endArrowhead),
    elbowed: common(linear, (one) => 'elbowed' in one && one.elbowed === true),
    textColor: texts[0]?.strokeColor || '#000000',
    fontSize: common(texts, (one) => one.fontSize),
    textAlign: common(texts, (one) => one.textAlign),
    verticalAlign: common(texts, (one) => one.verticalAlign),
  };
}
