/*
 * Writes the room that the window's controls take into CSS variables on the root element, and
 * marks it with `data-ventana` while the app is in a window. The size alone gives a first answer
 * at once; then the native plugin's measures refine it, and are asked for again at each resize or
 * turn. All of them go through `windowInsets`, which decides, and `markRoot`, which writes.
 */
import { isIPadApp } from '../../platform/detect';
import { nativePlugin, onPluginEvent, type PluginEvents } from '../../platform/nativeShell';

/** What the iPad app says about the window it runs in; older versions leave parts of it out. */
export interface WindowMeasure {
  /**
   * Where it is given, it outweighs any comparison of sizes.
   */
  enVentana?: boolean;
  arriba?: number;
  izquierda?: number;
  derecha?: number;
}

export interface WindowSize {
  ancho: number;
  alto: number;
  pantallaAncho: number;
  pantallaAlto: number;
}

type VentanaEvents = { ventana: WindowMeasure };

interface VentanaPlugin extends PluginEvents<VentanaEvents> {
  medir(): Promise<WindowMeasure>;
}

/**
 * The window may differ from the screen by this many pixels on each side and still fill it.
 */
const SIZE_TOLERANCE = 2;
/** Room for the window's own buttons when the app can't say how much they take. */
const USUAL_INSETS = { arriba: 44, izquierda: 100, derecha: 0 };
const NO_INSETS = { arriba: 0, izquierda: 0, derecha: 0 };

/** Keeps the page clear of the window controls that the iPad draws over it. */
export function installWindowInsets(): () => void {
  if (!isIPadApp()) return () => undefined;
  const plugin = nativePlugin<VentanaPlugin>('Ventana');
  // A measure that was asked for earlier can arrive after the removal and must not mark the page
  // any more.
  let removed = false;

  const apply = (measure?: WindowMeasure) => {
    if (!removed) markRoot(windowInsets(measure, currentSize()));
  };
  // Without a plugin, or when it fails, `apply` gets undefined and the sizes decide.
  const measure = async () => apply(await plugin?.medir().catch(() => undefined));

  apply();
  void measure();
  const stopListening = onPluginEvent<VentanaEvents, 'ventana'>(plugin, 'ventana', apply);
  window.addEventListener('resize', measure);
  window.addEventListener('orientationchange', measure);
  return () => {
    removed = true;
    window.removeEventListener('resize', measure);
    window.removeEventListener('orientationchange', measure);
    stopListening();
  };
}

/** Null while the app fills the screen. */
export function windowInsets(measure: WindowMeasure | undefined, size: WindowSize) {
  // Only a missing answer leads to the comparison; a plain false from the app means full screen,
  // even at 900 by 1366 on a screen of 1366 by 1024.
  if (!(measure?.enVentana ?? !fillsScreen(size))) return null;
  const insets = {
    arriba: wholePixels(measure?.arriba),
    izquierda: wholePixels(measure?.izquierda),
    derecha: wholePixels(measure?.derecha),
  };
  // One usable inset is enough to take the measures as they are: 10.2 at the top gives 11, 0 and
  // 0. With none, the usual room is kept.
  const known = insets.arriba > 0 || insets.izquierda > 0 || insets.derecha > 0;
  return known ? insets : USUAL_INSETS;
}

function fillsScreen({ ancho, alto, pantallaAncho, pantallaAlto }: WindowSize): boolean {
  // An unknown size of 0 counts as full screen, so no room is kept on a guess.
  if (!ancho || !alto || !pantallaAncho || !pantallaAlto) return true;
  const shorter = Math.min(pantallaAncho, pantallaAlto);
  const longer = Math.max(pantallaAncho, pantallaAlto);
  const near = (a: number, b: number) => Math.abs(a - b) <= SIZE_TOLERANCE;
  // Both ways round are tried, since the screen's width and height need not turn along with the
  // window's.
  return (
    (near(ancho, shorter) && near(alto, longer)) || (near(ancho, longer) && near(alto, shorter))
  );
}

/**
 * Rounds up so that the room is never smaller than measured. Missing, negative and non-finite
 * lengths become 0.
 */
function wholePixels(length: number | undefined): number {
  return typeof length === 'number' && Number.isFinite(length) && length > 0
    ? Math.ceil(length)
    : 0;
}

function currentSize(): WindowSize {
  return {
    ancho: window.innerWidth,
    alto: window.innerHeight,
    pantallaAncho: window.screen.width,
    pantallaAlto: window.screen.height,
  };
}

function markRoot(insets: ReturnType<typeof windowInsets>): void {
  const root = document.documentElement;
  // Full screen writes zeros instead of nothing, or the insets of an earlier window would remain.
  const { arriba, izquierda, derecha } = insets ?? NO_INSETS;
  root.style.setProperty('--qv-ventana-arriba', `${arriba}px`);
  root.style.setProperty('--qv-ventana-izq', `${izquierda}px`);
  root.style.setProperty('--qv-ventana-der', `${derecha}px`);
  root.toggleAttribute('data-ventana', insets !== null);
}
