import { detectOs, isIPadApp, isTablet } from '../../platform/detect';
import { installKeyboardAvoidance } from './keyboardAvoidance';
import { installPenTaps } from './penTaps';
import { installScrollBarProbe } from './scrollBars';
import { installWindowInsets } from './windowInsets';

/** Marks and adaptations that live as long as the page. A failure never stops the start. */
export function adaptToDevice(): void {
  document.documentElement.toggleAttribute('data-tablet', isTablet());
  document.documentElement.toggleAttribute('data-ipad', isIPadApp());
  if (detectOs() === 'ios') keepFieldsAsLargeAsTheyAre();
  try {
    installScrollBarProbe();
  } catch (error) {
    console.warn('[barras de scroll]', error);
  }
  try {
    installWindowInsets();
    installKeyboardAvoidance();
    installPenTaps();
  } catch (error) {
    console.warn('[ajustes táctiles] no se pudieron instalar', error);
  }
}

/** These devices enlarge the page to a field with small letters; by two fingers it still gets larger. */
function keepFieldsAsLargeAsTheyAre(): void {
  const viewport = document.querySelector<HTMLMetaElement>('meta[name="viewport"]');
  if (viewport) viewport.content += ', maximum-scale=1';
}
