import { useEffect, useEffectEvent } from 'react';
import { useBoard } from './context';
import { CaptureUpdateAction } from './library';

/** The room of the bars at the foot of a board. */
const FOOT = 64;

/** Moves the board where the keyboard of a phone would cover what somebody writes on it. */
export function useTextInSight() {
  const { api, change, container } = useBoard();
  const look = useEffectEvent(() => {
    const field = container.querySelector('.excalidraw-wysiwyg');
    const frame = field?.closest('.excalidraw-container');
    if (!field || !frame) return;
    // The browser scrolls the frame for it, and the board would end in the middle of the screen.
    frame.scrollTop = 0;
    const covered =
      field.getBoundingClientRect().bottom + FOOT - container.getBoundingClientRect().bottom;
    if (covered <= 0) return;
    const { scrollY, zoom } = api.getAppState();
    change({
      appState: { scrollY: scrollY - covered / zoom.value },
      capture: CaptureUpdateAction.NEVER,
    });
  });
  useEffect(() => {
    const onChange = () => look();
    const sizes = new ResizeObserver(onChange);
    sizes.observe(container);
    container.addEventListener('scroll', onChange, true);
    return () => {
      sizes.disconnect();
      container.removeEventListener('scroll', onChange, true);
    };
  }, [container]);
}
