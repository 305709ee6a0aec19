import { IS_NATIVE, PLATFORM } from '../../platform/detect';
import { messageOf } from '../../platform/messageOf';
import { pageSettings } from '../../platform/pageSettings';
import { authFetch } from '../caller';
import type { Token } from '../calls/request';
import { apiConfig } from '../config';
import { hayPushWeb, pluginDePushNativo } from './permission';

/** What the backend keeps of a device, or only where its person lives. */
export interface RegistroDePush {
  kind?: 'fcm' | 'web';
  /** The device's token, or the address at which the browser's push service takes messages. */
  identity?: string;
  keys?: { p256dh?: string; auth?: string };
  platform?: string;
  timezone: string;
}

/** `motivo` tells a program why there are no push messages here; a permission, or a text of ours or the browser's. */
export interface ResultadoDePush {
  push: boolean;
  motivo?: string;
}

interface Options {
  pedirPermiso?: boolean;
}

const PATIENCE = 10_000;

/** The backend's public key; a browser subscribes to the messages of that backend alone. */
const WEB_PUSH_PUBLIC_KEY = String(pageSettings().pushKey ?? '');

/** Has the backend send its push messages here. Never fails, and asks the person only when told to. */
export async function registrarPush(
  token: Token,
  { pedirPermiso = false }: Options = {},
): Promise<ResultadoDePush> {
  if (!token) return { push: false };
  const timezone = deviceTimezone();
  let sending: Promise<unknown> | undefined;
  const sendTimezone = () => {
    if (timezone) sending ??= enviarRegistroDePush({ timezone }, token).catch(() => false);
    return sending;
  };
  const onlyTimezone = async (result: ResultadoDePush) => {
    await sendTimezone();
    return result;
  };

  if (IS_NATIVE) {
    const result = await registrarPushNativo(token, timezone, pedirPermiso);
    return result.push ? result : onlyTimezone(result);
  }
  if (!hayPushWeb()) return onlyTimezone({ push: false, motivo: 'sin soporte' });

  let permission = Notification.permission;
  if (permission === 'default' && pedirPermiso) {
    // Reminders need it by now, and the browser's question may stay open for days.
    void sendTimezone();
    permission = await Notification.requestPermission().catch(() => permission);
  }
  if (permission !== 'granted') return onlyTimezone({ push: false, motivo: permission });
  try {
    const { endpoint, keys } = (await ownSubscription()).toJSON();
    const { p256dh, auth } = keys ?? {};
    const registro = { identity: endpoint, keys: { p256dh, auth }, platform: 'web', timezone };
    return { push: await enviarRegistroDePush({ kind: 'web', ...registro }, token) };
  } catch (error) {
    return onlyTimezone({ push: false, motivo: messageOf(error) });
  }
}

/** The browser's subscription to this very backend: one to another would hear nothing from it. */
async function ownSubscription(): Promise<PushSubscription> {
  await navigator.serviceWorker.register('/sw.js');
  const { pushManager } = await inTime(navigator.serviceWorker.ready);
  const key = bytesOf(WEB_PUSH_PUBLIC_KEY);
  const existing = await pushManager.getSubscription();
  if (existing && isSame(existing.options.applicationServerKey, key)) return existing;
  await existing?.unsubscribe();
  return pushManager.subscribe({ userVisibleOnly: true, applicationServerKey: key });
}

async function registrarPushNativo(
  token: string,
  timezone: string,
  pedirPermiso: boolean,
): Promise<ResultadoDePush> {
  const plugin = pluginDePushNativo();
  if (!plugin) return { push: false, motivo: 'sin plugin nativo' };
  try {
    let { receive: permission = 'prompt' } = await plugin.checkPermissions();
    if (permission === 'prompt' && pedirPermiso) {
      permission = (await plugin.requestPermissions()).receive ?? permission;
    }
    if (permission !== 'granted') return { push: false, motivo: permission };
    const identity = await inTime(plugin.getToken()).then(
      (answer) => answer.token,
      (error) => (error === TOO_LATE ? undefined : Promise.reject(error)),
    );
    if (!identity) return { push: false, motivo: 'sin token' };
    const registro = { kind: 'fcm', identity, platform: PLATFORM, timezone } as const;
    return { push: await enviarRegistroDePush(registro, token) };
  } catch (error) {
    return { push: false, motivo: messageOf(error) };
  }
}

/** Sends what the caller already holds of a device. Never fails. */
export async function registrarDispositivoDePush(
  registro: RegistroDePush,
  token: Token,
): Promise<boolean> {
  if (!registro.identity || !token) return false;
  return enviarRegistroDePush(registro, token).catch(() => false);
}

/** Answers whether the backend took it; fails without a network. */
async function enviarRegistroDePush(registro: RegistroDePush, token: string): Promise<boolean> {
  const { ok } = await authFetch(`${apiConfig.BASE_URL}/register-push-device`, token, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify(registro),
  });
  return ok;
}

const TOO_LATE = new Error('The device does not answer');

async function inTime<Value>(answer: Promise<Value>): Promise<Value> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const late = new Promise<never>((_, reject) => {
    timer = setTimeout(() => reject(TOO_LATE), PATIENCE);
  });
  try {
    return await Promise.race([answer, late]);
  } finally {
    clearTimeout(timer);
  }
}

function deviceTimezone(): string {
  try {
    return Intl.DateTimeFormat().resolvedOptions().timeZone ?? '';
  } catch {
    return '';
  }
}

function bytesOf(base64Url: string): Uint8Array<ArrayBuffer> {
  const text = atob(base64Url.replaceAll('-', '+').replaceAll('_', '/'));
  return Uint8Array.from(text, (character) => character.charCodeAt(0));
}

const isSame = (held: ArrayBuffer | null, key: Uint8Array): boolean =>
  held !== null && String(new Uint8Array(held)) === String(key);
