import { traducir } from '../../i18n';
import { detectOs, isDesktopApp } from '../../platform/detect';
import { readText, writeText } from '../../platform/storage';
import { permisoDeAvisosConcedido } from './permission';

const ICON = '/apple-touch-icon.png';
const TEST_KEY = 'qv:avisos-del-sistema';

export const esEscritorio = isDesktopApp;

/** The person is looking at this page, as far as can be told. */
export function appALaVista(): boolean {
  try {
    return document.visibilityState === 'visible' && document.hasFocus();
  } catch {
    return true;
  }
}

/**
 * Tells something to whoever looks at another window; answers whether it did. The same `id` in several
 * tabs gives one notice.
 */
export function mostrarAvisoDelSistema(
  title: string,
  body: string,
  onClick?: () => void,
  id: string = String(Date.now()),
): boolean {
  if (!title || appALaVista() || !permisoDeAvisosConcedido()) return false;
  try {
    const notice = new Notification(title, { body, icon: ICON, tag: `qv-${id}` });
    notice.onclick = () => {
      window.focus();
      notice.close();
      onClick?.();
    };
    return true;
  } catch {
    // Some browsers only notify from a worker.
    return false;
  }
}

type PruebaDeAvisos = 'ok' | 'bloqueado' | 'pendiente' | 'sin-soporte';

/** Only a notice tells whether the system lets those of a desktop host through. */
export async function probarAvisosDeEscritorio({
  esperaMs = 10_000,
} = {}): Promise<PruebaDeAvisos> {
  if (typeof Notification === 'undefined') return 'sin-soporte';
  const result = esEscritorio() ? await tryNotice(esperaMs) : await askPermission();
  if (result !== 'sin-soporte') writeText(TEST_KEY, result);
  return result;
}

function tryNotice(patience: number): Promise<PruebaDeAvisos> {
  return new Promise((resolve) => {
    try {
      const notice = new Notification(traducir('Avisos de Quorvanelle activados'), {
        body: traducir('Así te van a llegar cuando la app no esté a la vista.'),
        icon: ICON,
        silent: true,
      });
      notice.onshow = () => resolve('ok');
      notice.onerror = () => resolve('bloqueado');
      setTimeout(() => resolve('pendiente'), patience);
    } catch {
      resolve('sin-soporte');
    }
  });
}

async function askPermission(): Promise<PruebaDeAvisos> {
  let { permission } = Notification;
  if (permission === 'default') {
    permission = await Notification.requestPermission().catch(() => permission);
  }
  return ({ granted: 'ok', denied: 'bloqueado', default: 'pendiente' } as const)[permission];
}

export const ultimaPruebaDeAvisos = (): string | null => readText(TEST_KEY);

export const esMac = (): boolean => detectOs() === 'mac';

export function abrirAjustesDeAvisos(): void {
  const settings = esMac()
    ? 'x-apple.systempreferences:com.apple.Notifications-Settings.extension'
    : 'ms-settings:notifications';
  try {
    window.open(settings);
  } catch {
    // The person finds them by hand.
  }
}
