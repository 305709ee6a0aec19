import { useEffect, useMemo, useState } from 'react';
import { signOutClient } from '../client';
import { forgetSession, storedUser, storeRemember, storeSession, storeUser } from '../tokens';
import { restoreSession, SIGNED_OUT, sessionAtStart } from './restore';
import type { AuthUser } from './types';

export type NewSession = {
  token: string;
  refreshToken?: string | null;
  user: AuthUser;
  remember?: boolean;
};

/** Stores it for this page and all that follow. */
export function keepSession({ token, refreshToken, user, remember }: NewSession) {
  storeSession(token, refreshToken ?? '', user);
  if (remember) storeRemember();
}

/** Who is signed in on this page. Token and user always change together. */
export function useSession() {
  const [session, setSession] = useState(sessionAtStart);
  const { initializing } = session;

  useEffect(() => {
    if (!initializing) return;
    restoreSession().then((restored) =>
      setSession((current) =>
        current.initializing ? { ...current, ...restored, initializing: false } : current,
      ),
    );
  }, [initializing]);

  const actions = useMemo(
    () => ({
      take(taken: NewSession) {
        keepSession(taken);
        setSession({ token: taken.token, user: taken.user, initializing: false });
      },

      /**
       * A renewed token, with the server's record of the user when it sent one. When another tab
       * has signed in as somebody else, the stored user comes with the token.
       */
      adoptToken(token: string, renewedUser?: AuthUser) {
        if (renewedUser) storeUser(renewedUser);
        const stored = renewedUser ?? storedUser<AuthUser>();
        setSession((current) => {
          if (current.token === token && !renewedUser) return current;
          const isOther = stored && stored.id !== current.user?.id;
          const user = renewedUser ?? (isOther ? stored : current.user);
          return { ...current, token, user };
        });
      },

      changeUser(fields: Partial<AuthUser>) {
        setSession((current) =>
          current.user ? { ...current, user: { ...current.user, ...fields } } : current,
        );
      },

      /** Ends the session on this device; the server is not told. */
      forget() {
        forgetSession();
        setSession((current) => ({ ...current, ...SIGNED_OUT }));
        signOutClient().catch(() => {});
      },
    }),
    [],
  );

  return { ...session, ...actions };
}

export type SessionState = ReturnType<typeof useSession>;
