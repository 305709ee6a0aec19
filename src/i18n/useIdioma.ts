import { useSyncExternalStore } from 'react';
import { type Idioma, idiomaActual, subscribeIdioma } from './language';

/** For the few screens that must draw again when the language changes without a reload. */
export function useIdioma(): Idioma {
  return useSyncExternalStore(subscribeIdioma, idiomaActual);
}
