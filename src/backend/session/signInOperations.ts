import { traducir } from '../../i18n';
import { desktopBridge } from '../../platform/desktopBridge';
import { IS_NATIVE } from '../../platform/detect';
import { messageOf } from '../../platform/messageOf';
import { signOutClient } from '../client';
import type { CallResult } from '../settledCalls';
import { hasDesktopOAuth } from '../signIn/desktopApp';
import { appleErrorText, signInWithAppleNative, signInWithProviderInApp } from '../signIn/phoneApp';
import {
  confirmSignupRequest,
  loginRequest,
  oauthCallbackRequest,
  type SessionReply,
  sendMagicLinkRequest,
  signupRequest,
  verifyMfaRequest,
} from '../signIn/requests';
import { startOAuth } from '../signIn/startOAuth';
import type { AuthContextValue, SignInResult } from './types';
import type { NewSession } from './useSession';

type Operations = Pick<
  AuthContextValue,
  | 'signup'
  | 'login'
  | 'verifyMfa'
  | 'confirmEmail'
  | 'sendMagicLink'
  | 'loginWithOAuth'
  | 'loginWithApple'
  | 'handleOAuthCallback'
>;

type Page = {
  take(session: NewSession): void;
  setError(error: string | null): void;
  setBusy(busy: boolean): void;
};

/** Everything that ends with somebody signed in, or with a text that says why not. */
export function signInOperations({ take, setError, setBusy }: Page): Operations {
  function fail(error: string) {
    setError(error);
    return { success: false, error };
  }

  /** The frame of the operations that the page waits for. */
  async function busily<Result>(
    operation: () => Promise<Result>,
    fallback: string,
  ): Promise<Result | { success: false; error: string }> {
    setBusy(true);
    setError(null);
    try {
      return await operation();
    } catch (error) {
      return fail(messageOf(error) || fallback) as { success: false; error: string };
    } finally {
      setBusy(false);
    }
  }

  function takeReply(reply: CallResult<SessionReply>, remember?: boolean): SignInResult {
    const { jwt, refresh_token, user_id, email } = reply;
    if (!jwt || !user_id) throw new Error('The server opened no session');
    take({ token: jwt, refreshToken: refresh_token, user: { id: user_id, email }, remember });
    return { success: true };
  }

  const operations: Operations = {
    signup: (email, password, name, terminosVersion) =>
      busily(async () => {
        const reply = await signupRequest(email, password, name, terminosVersion);
        if (!reply.success) {
          const { error, code, status } = reply;
          return { ...fail(error || 'Signup failed'), code, status };
        }
        return { success: true, message: reply.message, userId: reply.user_id };
      }, 'An error occurred during signup'),

    login: (email, password, remember = false) =>
      busily<SignInResult>(async () => {
        const reply = await loginRequest(email, password);
        if (!reply.success) return fail(reply.error || 'Login failed');
        return reply.mfa_required ? awaitSecondFactor(reply) : takeReply(reply, remember);
      }, 'An error occurred during login'),

    verifyMfa: (ticket, codigo, remember = false) =>
      busily<SignInResult>(async () => {
        const reply = await verifyMfaRequest(ticket, codigo);
        if (reply.success) return takeReply(reply, remember);
        setError(reply.error || traducir('Código incorrecto'));
        const { error, intentos_restantes: intentosRestantes } = reply;
        return { success: false, error, intentosRestantes };
      }, traducir('No se pudo verificar el código')),

    confirmEmail: (email, confirmationToken) =>
      busily(async () => {
        const reply = await confirmSignupRequest(email, confirmationToken);
        if (!reply.success) return fail(reply.error || 'Email confirmation failed');
        const { message, jwt, refresh_token } = reply;
        const sesion = jwt && refresh_token ? { access_token: jwt, refresh_token } : null;
        return { success: true, message, sesion };
      }, 'An error occurred during email confirmation'),

    async sendMagicLink(email) {
      setError(null);
      const reply = await sendMagicLinkRequest(email).catch((error) => ({
        success: false,
        error: messageOf(error),
      }));
      if (!reply.success) setError(reply.error || 'Failed to send magic link');
      return reply;
    },

    handleOAuthCallback: (accessToken, refreshToken) =>
      busily<SignInResult>(async () => {
        const reply = await oauthCallbackRequest(accessToken);
        if (!reply.success) return fail(reply.error || 'OAuth callback failed');
        if (reply.mfa_required) {
          // No half signed-in session of the provider may survive.
          await signOutClient().catch(() => {});
          return awaitSecondFactor(reply);
        }
        takeReply({ ...reply, refresh_token: reply.refresh_token || refreshToken || '' });
        return { success: true, workspaces: reply.workspaces };
      }, 'OAuth callback error'),

    async loginWithOAuth(provider) {
      setError(null);
      try {
        if (IS_NATIVE) {
          const { access_token, refresh_token } = await signInWithProviderInApp(provider);
          return await operations.handleOAuthCallback(access_token, refresh_token);
        }
        const enElNavegador = hasDesktopOAuth();
        const { url, error } = await startOAuth(provider, { enElNavegador });
        if (error) throw error;
        if (!enElNavegador) return { success: true };
        if (!url) return fail(traducir('No se pudo abrir el navegador. Probá de nuevo.'));
        await desktopBridge()?.openOAuth?.(url);
        return { success: false, enElNavegador: true };
      } catch (error) {
        const message = messageOf(error);
        if (message === 'OAUTH_TIMEOUT') return { success: false, error: null, cancelled: true };
        return fail(message || 'OAuth login failed');
      }
    },

    async loginWithApple() {
      setError(null);
      try {
        const { access_token, refresh_token } = await signInWithAppleNative();
        return await operations.handleOAuthCallback(access_token, refresh_token);
      } catch (error) {
        if (isCancelled(error)) return { success: false, cancelled: true };
        return fail(appleErrorText(error));
      }
    },
  };
  return operations;
}

const awaitSecondFactor = ({ ticket }: CallResult<SessionReply>): SignInResult => ({
  success: false,
  mfaRequired: true,
  ticket,
});

function isCancelled(error: unknown): boolean {
  const code = error instanceof Error && 'code' in error ? error.code : null;
  return /1001|cancel/i.test(String(code ?? messageOf(error)));
}
