import { type ReactNode, useCallback, useEffect, useMemo, useState } from 'react';
import { newAccessToken, presentToken, requestTokenRefresh } from '../refresh';
import { flushTypedTexts, forgetTypedTexts, leaveTypedTexts } from '../typedText';
import { AuthContext } from './AuthContext';
import { useAcquisition } from './hookups/useAcquisition';
import { useClientToken } from './hookups/useClientToken';
import { useDesktopAuthState } from './hookups/useDesktopAuthState';
import { useDesktopPomodoro } from './hookups/useDesktopPomodoro';
import { useMeasuredSignIn } from './hookups/useMeasuredSignIn';
import { usePendingTerms } from './hookups/usePendingTerms';
import { usePomodoroSession } from './hookups/usePomodoroSession';
import { SIGNED_OUT } from './restore';
import { signInOperations } from './signInOperations';
import { endSessionOnServer, forgetCachedKeys } from './signOut';
import type { AuthContextValue } from './types';
import { useRenewal } from './useRenewal';
import { useRotatedTokens } from './useRotatedTokens';
import { keepSession, type SessionState, useSession } from './useSession';
import { useSessionLeft } from './useSessionLeft';

/** Holds the session of the signed-in user for the whole page. */
export function AuthProvider({ children }: { children: ReactNode }) {
  const session = useSession();
  useSessionLeft(session);
  useRenewal(session);
  useRotatedTokens(session);
  useHookups(session);
  return <AuthContext value={useAuthValue(session)}>{children}</AuthContext>;
}

/** Nobody is signed in here, whoever looks. A sign-in that ends here counts from the next page on. */
export function AnybodysSession({ children }: { children: ReactNode }) {
  return <AuthContext value={useAuthValue(ANYBODY)}>{children}</AuthContext>;
}

const ANYBODY: SessionState = {
  ...SIGNED_OUT,
  initializing: false,
  take: keepSession,
  adoptToken() {},
  changeUser() {},
  forget() {},
};

/** What else has to know who is signed in. */
function useHookups({ token, user, initializing }: SessionState) {
  const person = user?.id;
  // biome-ignore lint/correctness/useExhaustiveDependencies: whenever somebody's session has ended.
  useEffect(() => leaveTypedTexts(), [person]);
  useClientToken(token);
  useDesktopAuthState(token !== null);
  useMeasuredSignIn(user);
  useAcquisition(token, user?.id);
  usePendingTerms(token, initializing);
  usePomodoroSession(token, user?.id, initializing);
  useDesktopPomodoro();
}

function useAuthValue(session: SessionState): AuthContextValue {
  const { token, user, initializing, take, adoptToken, changeUser, forget } = session;
  const [busy, setBusy] = useState(false);
  const [error, setError] = useState<string | null>(null);
  const signIn = useMemo(() => signInOperations({ take, setError, setBusy }), [take]);

  const getToken = useCallback(() => presentToken(token), [token]);

  const refreshAuthToken = useCallback(async () => {
    if (!token) return false;
    try {
      const reply = await requestTokenRefresh(token);
      const renewed = reply.success ? newAccessToken(reply) : null;
      if (renewed) adoptToken(renewed, reply.user);
      return renewed !== null;
    } catch (error) {
      console.error('Error refreshing token:', error);
      return false;
    }
  }, [token, adoptToken]);

  const logout = useCallback(() => {
    // The last words are on their way before their token goes.
    const saved = flushTypedTexts();
    endSessionOnServer(token, saved);
    forgetTypedTexts();
    forget();
    forgetCachedKeys();
    setError(null);
  }, [token, forget]);

  return useMemo(
    () => ({
      user,
      token,
      initializing,
      loading: initializing || busy,
      error,
      isAuthenticated: token !== null,
      ...signIn,
      logout,
      refreshAuthToken,
      getToken,
      setError,
      updateUser: changeUser,
    }),
    [
      user,
      token,
      initializing,
      busy,
      error,
      signIn,
      logout,
      refreshAuthToken,
      getToken,
      changeUser,
    ],
  );
}
