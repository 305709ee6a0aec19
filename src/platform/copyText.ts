/** Puts a text into the clipboard. Pages without https have only the older way, which works shortly after a press. */
export async function copyText(text: string): Promise<void> {
  if (navigator.clipboard) return navigator.clipboard.writeText(text);
  // Safari also wants an answer to `beforecopy` where nothing is selected.
  const events = ['beforecopy', 'copy'] as const;
  const copy = (event: Event) => {
    if (event instanceof ClipboardEvent) event.clipboardData?.setData('text/plain', text);
    event.preventDefault();
    event.stopImmediatePropagation();
  };
  for (const name of events) window.addEventListener(name, copy, true);
  const isDone = document.execCommand('copy');
  for (const name of events) window.removeEventListener(name, copy, true);
  if (!isDone) throw new Error('The browser refuses to copy');
}
