/**
 * A recording goes on without the network: its sound waits on the device. Answers the function that stops watching.
 */
export function watchConnection(onChange: (isOffline: boolean) => void): () => void {
  const offline = () => onChange(true);
  const online = () => onChange(false);
  window.addEventListener('offline', offline);
  window.addEventListener('online', online);
  if (!navigator.onLine) offline();
  return () => {
    window.removeEventListener('offline', offline);
    window.removeEventListener('online', online);
  };
}
