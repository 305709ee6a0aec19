import type { BoardHistory } from '../scene/othersWords';
import type { ExcalidrawElement, ExcalidrawImperativeAPI } from '../scene/types';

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
