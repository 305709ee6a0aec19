/**
 * Calls back when the person comes back to the page, often twice in a row: once for the tab and once
 * for the window. Returns the function that stops.
 */
export function onPageReturn(callback: () => void): () => void {
  const listening = new AbortController();
  const { signal } = listening;
  const hear = () => {
    if (document.visibilityState === 'visible') callback();
  };
  document.addEventListener('visibilitychange', hear, { signal });
  window.addEventListener('focus', hear, { signal });
  return () => listening.abort();
}
