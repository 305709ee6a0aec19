import { useEffect, useRef, useState } from 'react';
import { useNavigate } from 'react-router';
import { type TokenPair, useAuth } from '../backend/session';
import { isDesktopHandoff } from '../backend/signIn/desktopApp';
import { traducir } from '../i18n';
import { messageOf } from '../platform/messageOf';
import { exchangeCode, redeemMailedHash, storedClientTokens } from './clientSignIn';
import { leaveForDesktopApp } from './desktopHandOver';
import { secondFactorStep, tomarDestinoDeProveedor, WORKSPACE } from './destination';
import { type ReturnedSignIn, readCallback } from './readCallback';
import { within } from './within';

/** A failure with what the page says about it, and for how long, before the sign-in page returns. */
class SignInFailure extends Error {
  constructor(
    message: string,
    readonly shownMs: number,
  ) {
    super(message);
  }
}

/** Turns what the callback page's address carries into a session, or hands it to the desktop app. */
export function useReturnedSignIn() {
  const { handleOAuthCallback } = useAuth();
  const navigate = useNavigate();
  // The address may lose what it carried while the page is still busy with it.
  const [returned] = useState(() =>
    readCallback(location.search, location.hash, isDesktopHandoff(location.search)),
  );
  const [error, setError] = useState<string | null>(null);
  const [busy, setBusy] = useState(false);
  const started = useRef(false);
  const here = useRef(true);

  async function enter(pair: TokenPair) {
    const result = await handleOAuthCallback(pair.access_token, pair.refresh_token);
    if (!here.current) return;
    const destino = tomarDestinoDeProveedor();
    if (result.mfaRequired && result.ticket) {
      const { to, options } = secondFactorStep(result.ticket, destino);
      return navigate(to, options);
    }
    if (result.success) return navigate(destino ?? WORKSPACE, { replace: true });
    throw new SignInFailure(result.error || 'Authentication failed. Please try again.', 3_000);
  }

  async function attempt(work: () => Promise<unknown>) {
    try {
      await work();
    } catch (thrown) {
      if (!here.current) return;
      const failure = thrown instanceof SignInFailure ? thrown : unexpected(thrown);
      setError(failure.message);
      setTimeout(() => here.current && navigate('/login', { replace: true }), failure.shownMs);
    }
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: what came back is used once
  useEffect(() => {
    here.current = true;
    if (!started.current) void attempt(() => start(returned, enter));
    started.current = true;
    return () => {
      here.current = false;
    };
  }, []);

  /** A mailed link signs in on the person's press only: mail scanners open links too. */
  async function enterHere() {
    if (busy || !('hash' in returned) || !returned.hash) return;
    const { hash } = returned;
    setBusy(true);
    await attempt(async () => {
      const pair = await redeemMailedHash(hash).catch((refusal: Error) => {
        throw refused(/expired/i.test(refusal.message) ? 'otp_expired' : '');
      });
      if (!pair) throw refused('');
      await enter(pair);
    });
    setBusy(false);
  }

  return { returned, error, busy, enterHere };
}

async function start(returned: ReturnedSignIn, enter: (pair: TokenPair) => Promise<unknown>) {
  switch (returned.kind) {
    case 'mailed':
      return;
    case 'desktop':
      // A mailed link can still be used here after a reload, so it keeps its address.
      if (returned.hash) location.href = returned.url;
      else leaveForDesktopApp(returned.url);
      return;
    case 'refused':
      throw refused(returned.code);
    case 'tokens':
      return enter(returned);
    case 'code': {
      const pair = await within(
        15_000,
        'exchangeCodeForSession timeout',
        exchangeCode(returned.code),
      ).catch((refusal: Error) => {
        throw new SignInFailure(`Authentication failed: ${refusal.message}`, 3_000);
      });
      if (pair) return enter(pair);
    }
  }
  const pair = await within(10_000, 'getSession timeout', storedClientTokens()).catch((failure) => {
    console.warn('[oauth-callback]', failure);
    return null;
  });
  if (pair) return enter(pair);
  console.warn('[oauth-callback] no auth found, showing error');
  throw new SignInFailure('Sign in timed out. Please try again.', 2_000);
}

function unexpected(thrown: unknown): SignInFailure {
  console.error('[oauth-callback]', thrown);
  return new SignInFailure(`Sign in error: ${messageOf(thrown) || 'Unknown error'}`, 2_000);
}

function refused(code: string): SignInFailure {
  return new SignInFailure(refusalText(code), 4_000);
}

function refusalText(code: string): string {
  switch (code) {
    case 'otp_expired':
      return traducir('Este link ya se usó o venció. Pedí uno nuevo desde la pantalla de ingreso.');
    case 'provider_disabled':
      return traducir('Este servidor no ofrece ese ingreso.');
    default:
      return traducir('No se pudo completar el ingreso. Probá de nuevo.');
  }
}
