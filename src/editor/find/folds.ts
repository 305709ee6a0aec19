const FOLDED =
  '.bn-toggle-frame:has(> [aria-expanded="false"]) > .bn-toggle-slot > .bn-block-group';

const foldAround = (element: Element | null | undefined) => element?.closest(FOLDED);

export const isFolded = ({ startContainer }: Range): boolean =>
  Boolean(foldAround(startContainer.parentElement));

/** Opens all lists that a part of a text is folded in. */
export function unfold({ startContainer }: Range) {
  let fold = foldAround(startContainer.parentElement);
  while (fold) {
    const frame = fold.closest('.bn-toggle-frame');
    frame?.querySelector<HTMLElement>(':scope > .bn-toggle-button')?.click();
    fold = foldAround(frame?.parentElement);
  }
}
