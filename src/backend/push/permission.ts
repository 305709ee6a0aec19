import { IS_NATIVE } from '../../platform/detect';
import { nativePlugin, type PluginEvents } from '../../platform/nativeShell';
import { sessionText, writeSessionText } from '../../platform/storage';

/** What a person's device says about notices; 'pendiente' while the system of a desktop host hasn't answered. */
export type EstadoDeAvisos = 'prompt' | 'granted' | 'denied' | 'pendiente' | 'sin-soporte';

/** A tapped notice, with what the server sent along. */
type TappedNotice = { notification?: { body?: string; data?: Record<string, unknown> } };
export type PushEvents = { notificationActionPerformed: TappedNotice };

/** Push messages of the phone shell. */
export interface PushPlugin extends PluginEvents<PushEvents> {
  checkPermissions(): Promise<{ receive?: string }>;
  requestPermissions(): Promise<{ receive?: string }>;
  getToken(): Promise<{ token?: string }>;
}

export const pluginDePushNativo = (): PushPlugin | null =>
  IS_NATIVE ? nativePlugin<PushPlugin>('FirebaseMessaging') : null;

export const hayPushWeb = (): boolean =>
  typeof navigator !== 'undefined' &&
  'serviceWorker' in navigator &&
  'PushManager' in window &&
  'Notification' in window;

export async function estadoPermisoAvisos(): Promise<EstadoDeAvisos> {
  if (IS_NATIVE) {
    try {
      const answer = await pluginDePushNativo()?.checkPermissions();
      return answer ? ((answer.receive || 'prompt') as EstadoDeAvisos) : 'sin-soporte';
    } catch {
      return 'sin-soporte';
    }
  }
  if (!hayPushWeb()) return 'sin-soporte';
  return Notification.permission === 'default' ? 'prompt' : Notification.permission;
}

export function permisoDeAvisosConcedido(): boolean {
  try {
    return Notification.permission === 'granted';
  } catch {
    return false;
  }
}

const AHORA_NO_KEY = 'qv_avisos_ahora_no';

/** The person put the question off: this tab doesn't ask again by itself. */
export const marcarAvisosAhoraNo = () => void writeSessionText(AHORA_NO_KEY, '1');
export const avisosAhoraNo = (): boolean => sessionText(AHORA_NO_KEY) === '1';
