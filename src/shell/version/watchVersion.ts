import { BUILD_ID } from '../../platform/build';
import { onPageReturn } from '../../platform/pageReturn';

const POLL_MS = 600_000;
const EXTRA_CHECK_PAUSE_MS = 60_000;

/**
 * Calls back every time the server turns out to hold another build than the running one: now, every
 * ten minutes, and when the person comes back to the page. Returns what ends the watch.
 */
export function watchVersion(onNewVersion: () => void): () => void {
  let lastStart = 0;
  let stopped = false;

  const check = async () => {
    lastStart = Date.now();
    const build = await servedBuild();
    if (!stopped && build && build !== BUILD_ID) onNewVersion();
  };
  const checkOnReturn = () => {
    if (Date.now() - lastStart >= EXTRA_CHECK_PAUSE_MS) void check();
  };

  void check();
  const poll = setInterval(check, POLL_MS);
  const stopWatching = onPageReturn(checkOnReturn);
  return () => {
    stopped = true;
    clearInterval(poll);
    stopWatching();
  };
}

async function servedBuild(): Promise<string | null> {
  try {
    const response = await fetch(`/version.json?t=${Date.now()}`, { cache: 'no-store' });
    if (!response.ok) return null;
    const { build } = await response.json();
    return build ? String(build) : null;
  } catch {
    return null;
  }
}
