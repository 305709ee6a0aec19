/** As the ref of what is chosen in a strip that is longer than the window is wide. */
export const bringIntoView = (chosen: HTMLElement | null) =>
  chosen?.scrollIntoView({ block: 'nearest', inline: 'center' });
