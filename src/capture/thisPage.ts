import { IS_NATIVE, isDesktopApp, isIPadApp } from '../platform/detect';

/** Who this page is among all the open ones of its person. */
export const TAB_ID = newTabId();

/** Where it runs, in the words that the person's other devices show after "Grabando en". */
export function dondeEstoy(): string {
  if (isIPadApp()) return 'el iPad';
  if (IS_NATIVE) return 'la app móvil';
  return isDesktopApp() ? 'la app de escritorio' : 'la web';
}

/** The browser's own generator is missing on pages served without encryption. */
function newTabId(): string {
  if (typeof crypto !== 'undefined' && crypto.randomUUID) return crypto.randomUUID();
  return `s-${Math.random().toString(36).slice(2)}-${Date.now()}`;
}
