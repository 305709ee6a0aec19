import type { BoardHistory } from '../scene/othersWords';
import type { ExcalidrawElement, ExcalidrawImperativeAPI } from '../scene/types';
import { CaptureUpdateAction } from './library';

type Action = Parameters<ExcalidrawImperativeAPI['registerAction']>[0];

/** What the drawing component does by its own buttons and keys, and what starts writing in a shape or brings pictures. */
interface Editor {
  actionManager: {
    actions: Record<string, Action>;
    isActionEnabled(action: Action): boolean;
    executeAction(action: Action, source?: 'api', value?: unknown): void;
  };
  startTextEditing(where: { sceneX: number; sceneY: number; container?: unknown }): void;
  createImageElement(where: { sceneX: number; sceneY: number }): ExcalidrawElement;
  /** Null where the picture can't be shown, which the component has said then. */
  insertImageElement(element: ExcalidrawElement, file: File): Promise<ExcalidrawElement | null>;
  /** Where the pointer was last, in the window. */
  lastViewportPosition: { x: number; y: number };
  /** There, and selected. */
  addTextFromPaste(text: string): void;
  /** What has changed so far can be undone, as one step. */
  store: { shouldCaptureIncrement(): void };
  history: BoardHistory;
  laserTrails: object;
  animationFrameHandler: { stop(trails: object): void };
  /** Whether a press there begins to use an embedded page. */
  isIframeLikeElementCenter(): boolean;
}

/** The editor behind its handle: only key tests are handed it. */
export function editorBehind(api: ExcalidrawImperativeAPI, container: Element): Editor {
  let editor: unknown;
  const keyTest: Action['keyTest'] = (_event, _state, _elements, app) => {
    editor = app;
    return false;
  };
  const reach = { name: 'qvReach', label: '', trackEvent: false, perform: () => false, keyTest };
  api.registerAction(reach as unknown as Action);
  const root = container.querySelector('.excalidraw-container') ?? container;
  root.dispatchEvent(new KeyboardEvent('keydown', { key: 'Unidentified', bubbles: true }));
  return editor as Editor;
}

/**
 * An open board has the page drawn anew sixty times a second, whether or not anything happens: the component looks for
 * laser pointers of others, which no board tells. The person's own looks after itself.
 */
export const restUntilDrawn = ({ animationFrameHandler, laserTrails }: Editor) =>
  animationFrameHandler.stop(laserTrails);

type Perform = Action['perform'];

/** Has the component do a command in another way, which is handed its own, whether by its keys or from its menu. */
export function replaceCommand(
  { actionManager: manager }: Editor,
  name: string,
  replace: (own: Perform) => Perform,
) {
  const action = manager.actions[name];
  if (!action) return;
  const own: Perform = (...given) => action.perform(...given);
  manager.actions[name] = { ...action, perform: replace(own) };
  // The menu of the right button has the commands as they were before.
  const { executeAction } = manager;
  manager.executeAction = (wanted, ...rest) =>
    executeAction.call(manager, manager.actions[wanted.name] ?? wanted, ...rest);
}

/**
 * The component takes cards for web pages that a press in their middle begins to use: they couldn't be dragged any
 * more, and had no menu. Answers what ends that.
 */
export function pressCardsAsShapes(editor: Editor, api: ExcalidrawImperativeAPI) {
  editor.isIframeLikeElementCenter = () => false;
  // Two presses do it anywhere on a card.
  return api.onChange((_elements, { activeEmbeddable }) => {
    if (!activeEmbeddable) return;
    const appState = { activeEmbeddable: null };
    api.updateScene({ appState, captureUpdate: CaptureUpdateAction.NEVER });
  });
}

/** The component's own commands, by the names that the controls use. */
const NATIVE_ACTIONS = {
  alinearIzquierda: 'alignLeft',
  centrarHorizontal: 'alignHorizontallyCentered',
  alinearDerecha: 'alignRight',
  repartirHorizontal: 'distributeHorizontally',
  alinearArriba: 'alignTop',
  centrarVertical: 'alignVerticallyCentered',
  alinearAbajo: 'alignBottom',
  repartirVertical: 'distributeVertically',
  alFrente: 'bringToFront',
  unoAdelante: 'bringForward',
  unoAtras: 'sendBackward',
  alFondo: 'sendToBack',
  agrupar: 'group',
  desagrupar: 'ungroup',
  duplicar: 'duplicateSelection',
  borrar: 'deleteSelectedElements',
  tipoDeConector: 'changeArrowType',
} as const;

export type NativeAction = keyof typeof NATIVE_ACTIONS;

/** Answers whether the command applies to what is selected. */
export function runNative(editor: Editor, name: NativeAction, value?: unknown): boolean {
  const { actionManager: manager } = editor;
  const action = manager.actions[NATIVE_ACTIONS[name]];
  if (!action || (value === undefined && !manager.isActionEnabled(action))) return false;
  manager.executeAction(action, 'api', value);
  return true;
}
