import type { ExcalidrawTextElement } from '@excalidraw/excalidraw/element/types';
import { newElementWith } from '../board/library';
import { fitText } from '../geometry/fitText';
import type { ExcalidrawElement } from '../scene/types';
import { isLinear, isText, type SelectedIds, selectedOf, textsOf } from './selection';

export type Values = Record<string, unknown>;
type Elements = readonly ExcalidrawElement[];

/** New values make a new version, which is what others and the server go by. */
const changed = (element: ExcalidrawElement, values: Values): ExcalidrawElement =>
  newElementWith(element, values as never, true);

const changeThose = (
  elements: Elements,
  those: Elements,
  values: (one: ExcalidrawElement) => Values,
) => {
  const wanted = new Set(those);
  return elements.map((one) => (wanted.has(one) ? changed(one, values(one)) : one));
};

export const changeSelected = (elements: Elements, ids: SelectedIds, values: Values) =>
  changeThose(elements, selectedOf(elements, ids), () => values);

export const changeArrows = (elements: Elements, ids: SelectedIds, values: Values) =>
  changeThose(elements, selectedOf(elements, ids).filter(isLinear), () => values);

export const changeShapes = (elements: Elements, ids: SelectedIds, values: Values) =>
  changeThose(
    elements,
    selectedOf(elements, ids).filter((one) => !isText(one)),
    (one) => borderOf(one, values),
  );

/**
 * The component draws a border of any width, also of none. Without one it is transparent, and keeps its colour for
 * whoever wants it back.
 */
function borderOf({ strokeColor, customData }: ExcalidrawElement, values: Values): Values {
  if (!('strokeWidth' in values)) return values;
  const { qvBorde, ...others } = customData ?? {};
  if (values.strokeWidth === 0) {
    const kept = strokeColor === 'transparent' ? qvBorde : strokeColor;
    return { strokeColor: 'transparent', customData: { ...others, qvBorde: kept } };
  }
  return strokeColor === 'transparent'
    ? { ...values, strokeColor: qvBorde ?? '#1a1a1a', customData: others }
    : values;
}

/** Texts take a new size or place in their shapes, which take part in the change. */
export function changeTexts(elements: Elements, ids: SelectedIds, values: Values) {
  const byId = new Map(elements.map((one) => [one.id, one]));
  const texts = new Set<ExcalidrawElement>(textsOf(elements, ids));
  const containers = new Set([...texts].map((one) => (one as ExcalidrawTextElement).containerId));
  return elements.map((one) => {
    if (containers.has(one.id)) return changed(one, {});
    if (!texts.has(one)) return one;
    const text = { ...one, ...values } as ExcalidrawTextElement;
    const container = text.containerId ? byId.get(text.containerId) : undefined;
    return changed(one, { ...values, ...fitText(text, container) });
  });
}

/** All of them are locked, unless they all were. */
export function toggleLock(elements: Elements, ids: SelectedIds) {
  const selected = selectedOf(elements, ids);
  const locked = selected.some((one) => !one.locked);
  return { locked, elements: changeThose(elements, selected, () => ({ locked })) };
}

export const unlockAll = (elements: Elements) =>
  changeThose(
    elements,
    elements.filter(({ locked, isDeleted }) => locked && !isDeleted),
    () => ({ locked: false }),
  );

const FIGURE_STYLE_KEYS = [
  ...(['strokeColor', 'backgroundColor', 'fillStyle', 'strokeWidth', 'strokeStyle'] as const),
  ...(['roughness', 'roundness', 'opacity'] as const),
];
const TEXT_STYLE_KEYS = [
  ...(['fontFamily', 'fontSize', 'textAlign', 'verticalAlign', 'strokeColor'] as const),
];

export interface CopiedFormat {
  figura?: Values;
  texto?: Values;
}

const pick = (element: object, keys: readonly string[]): Values =>
  Object.fromEntries(Object.entries(element).filter(([key]) => keys.includes(key)));

/** The look of the first shape and the first text of a selection, for other ones. */
export function copyFormat(elements: Elements, ids: SelectedIds): CopiedFormat | null {
  const shape = selectedOf(elements, ids).find((one) => !isText(one));
  const texts = textsOf(elements, ids);
  const text = texts.find(({ containerId }) => !containerId) ?? texts[0];
  if (!shape && !text) return null;
  return {
    ...(shape && { figura: pick(shape, FIGURE_STYLE_KEYS) }),
    ...(text && { texto: pick(text, TEXT_STYLE_KEYS) }),
  };
}
