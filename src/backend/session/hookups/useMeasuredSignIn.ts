import { useEffect } from 'react';
import { sessionText, writeSessionText } from '../../../platform/storage';
import { setAnalyticsUser, trackLogin } from '../../analytics';
import type { AuthUser } from '../types';

const TRACKED_KEY = 'qv-login-tracked';

/** Counts a sign-in once for each user and tab. */
export function useMeasuredSignIn(user: AuthUser | null) {
  const userId = user?.id;
  const provider = user?.provider;

  useEffect(() => {
    setAnalyticsUser(userId ?? null);
  }, [userId]);

  useEffect(() => {
    if (!userId || sessionText(TRACKED_KEY) === userId) return;
    writeSessionText(TRACKED_KEY, userId);
    trackLogin(provider || 'password');
  }, [userId, provider]);
}
