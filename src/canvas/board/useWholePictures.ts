/*
 * Keeps image export, copy and cut from going ahead while pictures are still under way. Both
 * guards look at `pictures.underWay` when the event happens: an export dialog is closed and
 * brought back once that promise fulfils, whereas a copy is refused with a notice and left to the
 * person to repeat.
 */
import { useEffect, useEffectEvent } from 'react';
import { traducir } from '../../i18n';
import { selectedOf } from '../controls/selection';
import { useBoard } from './context';
import { CaptureUpdateAction } from './library';

/** What leaves the board takes its pictures along, which may still be on their way. */
export function useWholePictures() {
  const { api, container, notify, pictures } = useBoard();

  useEffect(
    () =>
      api.onChange((_elements, { openDialog }) => {
        if (openDialog?.name !== 'imageExport' || !pictures.underWay) return;
        const show = (dialog: typeof openDialog | null) =>
          api.updateScene({
            appState: { openDialog: dialog },
            captureUpdate: CaptureUpdateAction.NEVER,
          });
        // With the dialog closed, any change this update reports has no `imageExport` in it and
        // stops at the check above.
        show(null);
        notify('ok', traducir('Faltan imágenes: se exporta apenas estén.'), 10_000);
        void pictures.underWay.then(() => show(openDialog));
      }),
    [api, notify, pictures],
  );

  const onCopy = useEffectEvent((event: ClipboardEvent) => {
    const copied = selectedOf(api.getSceneElements(), api.getAppState().selectedElementIds);
    // Pictures still under way elsewhere on the board don't hold up a copy whose own pictures are
    // there.
    if (!pictures.underWay || pictures.areThere(copied)) return;
    event.preventDefault();
    event.stopPropagation();
    notify('err', traducir('Faltan imágenes de lo que copiás. Probá de nuevo en un momento.'));
  });
  useEffect(() => {
    const events = ['copy', 'cut'] as const;
    // Capturing runs this before listeners further inside, so that stopping the event keeps it
    // from them. Removal needs the same `true`, or the listener would stay.
    for (const event of events) container.addEventListener(event, onCopy, true);
    return () => {
      for (const event of events) container.removeEventListener(event, onCopy, true);
    };
  }, [container]);
}
