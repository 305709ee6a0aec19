import { isFileGone, tryChunkReload } from '../ui/reload';

/**
 * A file that is loaded on demand can't be had. Where it is gone, a newer version has taken its place;
 * where the server only restarts, whoever needs the file asks again.
 */
export function recoverFromFailedPreloads(): void {
  window.addEventListener('vite:preloadError', async ({ payload }) => {
    if (await isFileGone(payload)) tryChunkReload();
  });
  // A style sheet that failed would count as loaded when its page is asked for again.
  window.addEventListener(
    'error',
    ({ target }) => {
      if (target instanceof HTMLLinkElement) target.remove();
    },
    { capture: true },
  );
}

/** Sideways wheel movements would lead back through the history in the middle of the work. */
export function suppressSidewaysWheel(): void {
  window.addEventListener(
    'wheel',
    (event) => {
      if (Math.abs(event.deltaX) > Math.abs(event.deltaY)) event.preventDefault();
    },
    { passive: false },
  );
}

/** On a Mac the desktop application is offered instead of the installed page. */
export function suppressInstallPromptOnMac(): void {
  const { platform, userAgent } = navigator;
  if (!/Mac/.test(platform) && !/Macintosh|MacIntel|Mac OS X/i.test(userAgent)) return;
  window.addEventListener('beforeinstallprompt', (event) => event.preventDefault(), {
    capture: true,
  });
}

/** Browsers from before 2024 lack `URL.parse`. */
export function provideUrlParse(): void {
  URL.parse ??= (address, base) => {
    try {
      return new URL(address, base);
    } catch {
      return null;
    }
  };
}
