import { hasDesktopOAuth } from '../backend/signIn/desktopApp';
import { olvidarTerminosPendientes } from '../backend/terms';
import { readText, removeKey, writeText } from '../platform/storage';

const KEY = 'qv_ingreso_empezado';
const VALID_MS = 24 * 60 * 60 * 1000;

/**
 * Any page can open the desktop app with a sign-in of its own. The app takes one only while a
 * sign-in, sign-up or mail that it asked for itself is under way.
 */
export function marcarIngresoEmpezado(now = Date.now()): void {
  if (hasDesktopOAuth()) writeText(KEY, String(now));
}

export function hayIngresoEmpezado(now = Date.now()): boolean {
  const age = now - Number(readText(KEY) ?? Number.NaN);
  return age >= 0 && age < VALID_MS;
}

export function olvidarIngresoEmpezado(): void {
  removeKey(KEY);
}

/**
 * Every sign-in of the sign-in page begins here. Terms accepted for a sign-up that was given up
 * must not count for whoever signs in now.
 */
export function empezarIngreso(): true {
  olvidarTerminosPendientes();
  marcarIngresoEmpezado();
  return true;
}
