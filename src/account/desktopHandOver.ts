import { DESKTOP_APP_PARAM } from '../backend/signIn/desktopApp';

/**
 * Sends the browser to the desktop app with a sign-in. What the page's own address carried leaves
 * the address bar first; the mark stays, so that a reload still knows whose sign-in this was.
 */
export function leaveForDesktopApp(url: string): void {
  const { name, value } = DESKTOP_APP_PARAM;
  history.replaceState(history.state, '', `${location.pathname}?${name}=${value}`);
  location.href = url;
}
