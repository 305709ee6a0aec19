import type { AppState } from './types';

/** What belongs to a moment of drawing and not to the board: never stored, and left out when read. */
const TRANSIENT_APP_STATE_KEYS: ReadonlySet<string> = new Set([
  ...['editingTextElement', 'editingElement', 'editingLinearElement', 'newElement'],
  ...['draggingElement', 'resizingElement', 'selectionElement', 'multiElement', 'editingGroupId'],
  ...['suggestedBindings', 'snapLines', 'isResizing', 'isRotating', 'isLoading', 'contextMenu'],
  ...['cursorButton', 'pendingImageElementId', 'openMenu', 'openDialog', 'openPopup'],
  ...['activeEmbeddable', 'scrolledOutside', 'collaborators'],
  // What one person has selected, and the size of their window, mean nothing to the next one.
  ...['selectedElementIds', 'previousSelectedElementIds', 'selectedGroupIds', 'hoveredElementIds'],
  ...['selectedLinearElement', 'selectedElementsAreBeingDragged', 'showHyperlinkPopup', 'toast'],
  ...['width', 'height', 'offsetLeft', 'offsetTop', 'activeTool', 'viewModeEnabled', 'theme'],
  ...['openSidebar', 'searchMatches', 'userToFollow', 'followedBy', 'croppingElementId'],
]);

type Values = Record<string, unknown>;

export const stripTransientAppState = (state: Values): Values =>
  Object.fromEntries(Object.entries(state).filter(([key]) => !TRANSIENT_APP_STATE_KEYS.has(key)));

const BACKGROUND = '#ffffff';
const DRAWING_DEFAULTS = {
  currentItemStrokeStyle: 'solid',
  currentItemRoughness: 0,
  currentItemStrokeWidth: 2,
  currentItemFontFamily: 6,
  currentItemFillStyle: 'solid',
  currentItemRoundness: 'round',
  currentItemArrowType: 'elbow',
  currentItemEndArrowhead: 'triangle',
  gridSize: 20,
  gridStep: 5,
} satisfies Partial<AppState>;

/** How everybody begins to draw, whatever somebody drew with last. The colours stay. */
export const drawingDefaults = ({ currentItemBackgroundColor: background }: Values) => ({
  ...DRAWING_DEFAULTS,
  ...((!background || background === 'transparent') && { currentItemBackgroundColor: BACKGROUND }),
});

/** What every board starts from. */
export const CANVAS_DEFAULT_APP_STATE = {
  ...DRAWING_DEFAULTS,
  currentItemBackgroundColor: BACKGROUND,
  currentItemStrokeColor: '#1a1a1a',
  currentItemStartArrowhead: null,
  objectsSnapModeEnabled: true,
  isBindingEnabled: true,
} satisfies Partial<AppState>;

/** Only what differs, so that nobody's old state takes the place of a colleague's newer one. */
export function changedAppState(state: Values, before: Values): Values {
  const changed = Object.entries(state).filter(
    ([key, value]) =>
      value !== before[key] &&
      !TRANSIENT_APP_STATE_KEYS.has(key) &&
      JSON.stringify(value) !== JSON.stringify(before[key]),
  );
  return Object.fromEntries(changed);
}
