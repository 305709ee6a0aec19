import { useEffect, useEffectEvent, useRef } from 'react';
import { traducir } from '../../i18n';
import { isFocusLost } from '../../ui/focusOnwards';
import { selectedOf } from '../controls/selection';
import { withNames } from '../exporting/withNames';
import { isReference } from '../scene/references';
import type { AppState, ExcalidrawElement } from '../scene/types';
import { useBoard } from './context';
import { CaptureUpdateAction } from './library';
import { editorBehind, replaceCommand } from './native';

/** What leaves the board takes its pictures along, which may still be on their way, and the names of its cards. */
export function useExports() {
  const { api, container, notify, pictures, workspaceId } = useBoard();

  const dialog = useRef<'closed' | 'waiting' | 'opening' | 'open'>('closed');
  const show = (openDialog: AppState['openDialog']) =>
    api.updateScene({ appState: { openDialog }, captureUpdate: CaptureUpdateAction.NEVER });
  const prepare = useEffectEvent(async (wanted: AppState['openDialog']) => {
    dialog.current = 'waiting';
    show(null);
    if (pictures.underWay) {
      notify('ok', traducir('Faltan imágenes: se exporta apenas estén.'), 10_000);
    }
    await pictures.underWay;
    const elements = api.getSceneElements();
    const named = await withNames(elements, workspaceId);
    // The dialog takes a copy of the board as JSON.
    Object.defineProperty(elements, 'toJSON', { value: () => named, configurable: true });
    dialog.current = 'opening';
    show(wanted);
  });
  const follow = useEffectEvent(({ openDialog }: AppState) => {
    const { current } = dialog;
    if (openDialog?.name !== 'imageExport') {
      if (current === 'open') dialog.current = 'closed';
    } else if (current === 'waiting') {
      show(null);
    } else if (current === 'opening') {
      dialog.current = 'open';
    } else if (current === 'closed') {
      if (pictures.underWay || api.getSceneElements().some(isReference)) void prepare(openDialog);
      else dialog.current = 'open';
    }
  });
  useEffect(() => api.onChange((_elements, state) => follow(state)), [api]);

  // The button that exports is switched off meanwhile, and the dialog hears only keys that are pressed in it.
  const onKey = useEffectEvent(({ key }: KeyboardEvent) => {
    if (key === 'Escape' && isFocusLost() && api.getAppState().openDialog) show(null);
  });
  useEffect(() => {
    window.addEventListener('keydown', onKey);
    return () => window.removeEventListener('keydown', onKey);
  }, []);

  const isCopyWhole = useEffectEvent((copied: readonly ExcalidrawElement[]) => {
    const isWhole = !pictures.underWay || pictures.areThere(copied);
    if (!isWhole) {
      notify('err', traducir('Faltan imágenes de lo que copiás. Probá de nuevo en un momento.'));
    }
    return isWhole;
  });
  const selected = () => selectedOf(api.getSceneElements(), api.getAppState().selectedElementIds);
  const forPicture = useEffectEvent(() => {
    const all = api.getSceneElements();
    const chosen = selected();
    if (!isCopyWhole(chosen.length > 0 ? chosen : all)) return null;
    return all.some(isReference) ? withNames(all, workspaceId) : all;
  });
  useEffect(() => {
    const editor = editorBehind(api, container);
    for (const name of ['copyAsPng', 'copyAsSvg']) {
      replaceCommand(editor, name, (own) => (_all, ...rest) => {
        const elements = forPicture();
        if (!elements) return false;
        // Browsers ask for a copy to be made within the press.
        if (!(elements instanceof Promise)) return own(elements as never, ...rest);
        return elements.then((named) => own(named as never, ...rest));
      });
    }
  }, [api, container]);

  const onCopy = useEffectEvent((event: ClipboardEvent) => {
    if (isCopyWhole(selected())) return;
    event.preventDefault();
    event.stopPropagation();
  });
  useEffect(() => {
    const events = ['copy', 'cut'] as const;
    for (const event of events) container.addEventListener(event, onCopy, true);
    return () => {
      for (const event of events) container.removeEventListener(event, onCopy, true);
    };
  }, [container]);
}
