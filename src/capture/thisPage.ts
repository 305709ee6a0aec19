import { sesionDePresencia } from '../backend/pageChannel';
import { IS_NATIVE, isDesktopApp, isIPadApp } from '../platform/detect';

/** Who this page is among all the open ones of its person. */
export const TAB_ID = sesionDePresencia;

/** Where it runs, in the words that the person's other devices show after "Grabando en". */
export function dondeEstoy(): string {
  if (isIPadApp()) return 'el iPad';
  if (IS_NATIVE) return 'la app móvil';
  return isDesktopApp() ? 'la app de escritorio' : 'la web';
}
