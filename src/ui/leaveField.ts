/** What saves when it is left, such as a title, does so where the page goes first. Returns what ends it. */
export function leaveFieldWithPage(): () => void {
  const leave = () => {
    const field = document.activeElement;
    if (field instanceof HTMLElement) field.blur();
  };
  window.addEventListener('pagehide', leave);
  return () => window.removeEventListener('pagehide', leave);
}
