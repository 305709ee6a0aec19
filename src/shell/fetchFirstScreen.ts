import { storedAccessToken } from '../backend/tokens';
import { preloadEditor } from '../editor';
import { whenReachable } from '../ui/whenReachable';

/**
 * Whoever is signed in is on the way to today's note. What that needs is asked for at once: found one in the
 * other, on a slow line each would wait for the one before it.
 */
export function fetchFirstScreen(): void {
  if (!storedAccessToken() || !location.pathname.startsWith('/workspace')) return;
  // Whoever shows them hears of a failure.
  const missed = () => {};
  whenReachable(() => import('../workspace/Workspace')).catch(missed);
  const section = new URLSearchParams(location.search).get('tab');
  if (section && section !== 'dailynotes') return;
  whenReachable(() => import('../daily')).catch(missed);
  preloadEditor();
}
