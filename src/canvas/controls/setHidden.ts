/** Browsers find the styles anew wherever an attribute is set, though to what it was: this is asked at each movement. */
export function setHidden(element: HTMLElement, isHidden: boolean) {
  if (element.hidden !== isHidden) element.hidden = isHidden;
}
