/** How high the on-screen keyboard is that lies over the page. Some browsers make the page smaller instead: then it is 0. */
export function keyboardHeight(): number {
  const { height = window.innerHeight, scale = 1 } = window.visualViewport ?? {};
  return Math.max(0, Math.round(window.innerHeight - height * scale));
}

/** How much of the page it hides at the end: some browsers also scroll the page up behind it. */
export const coveredBelow = (): number =>
  Math.max(0, keyboardHeight() - (window.visualViewport?.offsetTop ?? 0));
