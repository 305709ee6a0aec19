import { PRODUCT_SITE_URL } from '../platform/deployment';
import { readJson, readText, removeKey, writeJson, writeText } from '../platform/storage';
import { callAuthFunction } from './settledCalls';

export const TERMS_VERSION = '2026-08-28';
export const TERMS_URL = `${PRODUCT_SITE_URL}/terms`;
export const PRIVACY_URL = `${PRODUCT_SITE_URL}/privacy`;

const PENDING_KEY = 'qv_terminos_pendientes_v1';
const acceptedKey = (userId: string) => `qv_terminos_ok_v1:${userId}`;

/** `origen` says where it was given: "app", "signup_google", "oauth_" and a client's name… */
export type Consentimiento = { documento: string; version: string; origen?: string };

export const registrarConsentimiento = (consentimiento: Consentimiento) =>
  callAuthFunction<object>('/registrar-consentimiento', 'POST', consentimiento);

export const consultarConsentimiento = () =>
  callAuthFunction<{ terminos: { requeridos: boolean } }>('/registrar-consentimiento', 'GET');

export async function registrarAceptacion(
  documento: string,
  { version = TERMS_VERSION, origen }: { version?: string; origen?: string } = {},
): Promise<{ success: boolean }> {
  return registrarConsentimiento({ documento, version, origen }).catch(() => ({ success: false }));
}

/** Keeps an acceptance that was given before there was an account to record it for. */
export function guardarTerminosPendientes(origen: string) {
  writeJson(PENDING_KEY, { version: TERMS_VERSION, origen, at: Date.now() });
}

/** The sign-up that it belonged to was given up. */
export function olvidarTerminosPendientes() {
  removeKey(PENDING_KEY);
}

let sending: Promise<void> | null = null;

/** Records a kept acceptance, now that there is a session. It stays kept until that works. */
export function enviarTerminosPendientes(): Promise<void> {
  sending ??= sendPending().finally(() => {
    sending = null;
  });
  return sending;
}

async function sendPending() {
  const pending = readJson(PENDING_KEY) as { version?: string; origen?: string } | null;
  if (!pending?.version) return;
  const { version, origen } = pending;
  const { success } = await registrarAceptacion('terminos', { version, origen });
  if (success) removeKey(PENDING_KEY);
}

/** Whether the user still has to accept. A server that can't tell blocks nobody. */
export async function terminosRequeridos(userId?: string | null): Promise<boolean> {
  if (userId && readText(acceptedKey(userId))) return false;
  // An acceptance on its way must arrive before the question.
  await enviarTerminosPendientes();
  const reply = await consultarConsentimiento().catch(() => null);
  if (!reply?.success || !reply.terminos) return false;
  const { requeridos } = reply.terminos;
  if (requeridos === false) markAccepted(userId);
  return requeridos === true;
}

export async function aceptarTerminos(userId: string | null | undefined, origen: string) {
  const { success } = await registrarAceptacion('terminos', { origen });
  if (success) markAccepted(userId);
  return success;
}

function markAccepted(userId?: string | null) {
  if (userId) writeText(acceptedKey(userId), '1');
}
