import type { WorkspaceRecord } from '../../records/workspace';
import { acquisitionPayload } from '../acquisition';
import type { Fields } from '../contract';
import { callAuthFunction, callPublicFunction } from '../settledCalls';
import { hasDesktopOAuth, signInReturnUrl } from './desktopApp';

const DESKTOP_APP = 'escritorio';

export type SessionReply = {
  jwt: string;
  refresh_token: string;
  user_id: string;
  email: string;
  mfa_required: boolean;
  ticket: string;
};

export function signupRequest(
  email: string,
  password: string,
  name: string,
  terminosVersion: string,
) {
  return callPublicFunction<{ message: string; user_id: string }>('/auth-signup', 'POST', {
    email,
    password,
    name,
    terminos_version: terminosVersion,
    origen: acquisitionPayload(),
    app: hasDesktopOAuth() ? DESKTOP_APP : undefined,
  });
}

export const loginRequest = (email: string, password: string) =>
  callPublicFunction<SessionReply>('/auth-login', 'POST', { email, password });

export function verifyMfaRequest(ticket: string, codigo: string) {
  return callPublicFunction<SessionReply & { intentos_restantes: number }>(
    '/auth-mfa-verify',
    'POST',
    { ticket, codigo },
  );
}

export function confirmSignupRequest(email: string, confirmationToken: string) {
  return callPublicFunction<{ message: string; jwt: string; refresh_token: string }>(
    '/auth-signup-callback',
    'POST',
    { email, confirmation_token: confirmationToken },
  );
}

/** Whether the address of a new account has been confirmed, here or on another device. */
export async function estadoDelAlta(userId?: string | null): Promise<{ confirmado: boolean }> {
  if (!userId) return { confirmado: false };
  const reply = await callPublicFunction<{ confirmado: boolean }>('/estado-del-alta', 'POST', {
    user_id: userId,
  }).catch(() => null);
  return { confirmado: reply?.success === true && reply.confirmado === true };
}

export function resendConfirmationEmail(email: string, { app }: { app?: string } = {}) {
  return callPublicFunction<{ message: string }>('/resend-confirmation-email', 'POST', {
    email,
    app: app === DESKTOP_APP ? DESKTOP_APP : undefined,
  });
}

/** Asked for in the desktop app, the link leads through the system's browser back to it. */
export function sendMagicLinkRequest(email: string) {
  return callPublicFunction<{ message: string }>('/send-magic-link', 'POST', {
    email,
    redirect_to: signInReturnUrl(hasDesktopOAuth()),
  });
}

export function oauthCallbackRequest(accessToken: string) {
  return callPublicFunction<SessionReply & { workspaces: WorkspaceRecord[] }>(
    '/auth-oauth-callback',
    'POST',
    { access_token: accessToken },
  );
}

export type MfaFactor = { id: string; estado: 'verified' | 'unverified'; created_at?: string };

type MfaActions = {
  listar: {
    fields?: undefined;
    reply: { activo: boolean; factores: MfaFactor[]; codigos_restantes: number };
  };
  alta: { fields?: undefined; reply: { factor_id: string; qr: string; secreto: string } };
  confirmar: {
    fields: { factor_id: string; codigo: string };
    reply: { codigos_recuperacion: string[] };
  };
  regenerar_codigos: { fields: { password: string }; reply: { codigos_recuperacion: string[] } };
  baja: { fields: { factor_id: string; password: string }; reply: object };
};

/** The settings of the signed-in user's second factor. */
export function authMfa<Accion extends keyof MfaActions>(
  accion: Accion,
  fields?: MfaActions[Accion]['fields'],
) {
  const asked = { accion, ...fields } as Fields<'auth-mfa'>;
  return callAuthFunction<MfaActions[Accion]['reply']>('/auth-mfa', 'POST', asked);
}
