import { reportClientError } from './clientErrors';
import { captureConsole } from './recorders/console';
import { recordClicks, trackPageEvents, trackRoutes } from './recorders/page';
import { instrumentFetch } from './recorders/requests';

const RECORDERS = [captureConsole, instrumentFetch, trackRoutes, recordClicks, trackPageEvents];

let installed = false;

/** Starts keeping breadcrumbs, once a page. */
export function installDiagnostics(): void {
  if (installed) return;
  installed = true;
  for (const install of RECORDERS) {
    try {
      install();
    } catch {
      // The others still work.
    }
  }
}

/** Reports what nobody caught. */
export function installErrorCapture(): void {
  window.addEventListener('error', ({ message, error }) => {
    void reportClientError({ message, stack: error?.stack, source: 'window.onerror' });
  });
  window.addEventListener('unhandledrejection', ({ reason }) => {
    void reportClientError({
      message: reason?.message ?? String(reason),
      stack: reason?.stack,
      source: 'unhandledrejection',
    });
  });
}
