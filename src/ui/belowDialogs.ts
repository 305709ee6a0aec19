import { boxOf } from './floating';

/** The head of a dialog, with the button that closes it. */
const HEAD = 68;

/**
 * Ref for what is told at the top of the window, over dialogs too: it must not cover the button that closes
 * one. The style of the element takes its place from it: `top: max(70px, var(--qv-below, 0px))`.
 */
export function belowDialogs(element: HTMLElement | null): (() => void) | undefined {
  if (!element || typeof ResizeObserver === 'undefined') return;
  const sizes = new ResizeObserver(arrange);
  // Every dialog stands in a part of its own at the end of the body.
  const dialogs = new MutationObserver(observe);
  let panel: Element | undefined;

  function observe() {
    const newest = [...document.querySelectorAll('[role="dialog"][aria-modal="true"]')].at(-1);
    if (newest === panel) return;
    sizes.disconnect();
    panel = newest;
    if (panel) sizes.observe(panel);
    else arrange();
  }

  function arrange() {
    element?.style.setProperty('--qv-below', `${panel ? boxOf(panel).top + HEAD : 0}px`);
  }

  dialogs.observe(document.body, { childList: true });
  observe();
  return () => {
    dialogs.disconnect();
    sizes.disconnect();
  };
}
