/** Runs at every interval, and whenever the page comes back into sight. */
export function repeatWhileSeen(run: () => unknown, every: number): () => void {
  const onReturn = () => {
    if (document.visibilityState === 'visible') run();
  };
  const timer = setInterval(run, every);
  document.addEventListener('visibilitychange', onReturn);
  return () => {
    clearInterval(timer);
    document.removeEventListener('visibilitychange', onReturn);
  };
}
