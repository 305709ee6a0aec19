import { useEffect, useLayoutEffect, useState } from 'react';
import { getUserProfile } from '../../backend/calls/workspaces';
import { type AuthUser, useAuth } from '../../backend/session';
import { cambiarIdioma } from '../../i18n';
import { isRecordingActive, onRecordingActiveChange } from '../../platform/recordingGuard';
import { readJson, writeJson } from '../../platform/storage';
import { isRecord } from '../../records/isRecord';
import type { UserProfile } from '../../records/profile';
import { useTheme } from '../../ui/theme';
import { conEnlace } from '../navigation/deepLink';

/** Takes over what the person has set on whatever device: names, picture, language and dark colours. */
export function usePerfil(): void {
  const { token, user, updateUser } = useAuth();
  const { setDarkVariant } = useTheme();
  const userId = user?.id;
  const [enlace] = useState(() => window.location.search);

  // Until the server has answered, as they were the last time: else the initials would change.
  useLayoutEffect(() => {
    const known = readJson(PROFILE_KEY);
    if (userId && isRecord(known) && known.id === userId) updateUser(ofUser(known));
  }, [userId, updateUser]);
  useEffect(() => {
    if (user) writeJson(PROFILE_KEY, { ...ofUser(user), id: user.id });
  }, [user]);

  useEffect(() => {
    if (!token) return;
    let isCurrent = true;
    let stopWaiting = () => {};
    const adopt = (profile: UserProfile | null) => {
      if (!profile || !isCurrent) return;
      updateUser(ofUser(profile));
      if (profile.dark_theme_variant) setDarkVariant(profile.dark_theme_variant);
      // Another language loads the page anew, which would cut a recording.
      const beforeReload = () => {
        const { pathname, search } = window.location;
        // Without a state it is opened as for the first time.
        window.history.replaceState(null, '', pathname + conEnlace(enlace, search));
      };
      stopWaiting = whenNothingRecords(() => cambiarIdioma(profile.language, { beforeReload }));
    };
    getUserProfile(token)
      .then(adopt)
      .catch(() => {});
    return () => {
      isCurrent = false;
      stopWaiting();
    };
  }, [token, updateUser, setDarkVariant, enlace]);
}

/** A sign-out removes it. */
const PROFILE_KEY = 'userProfile';

const FIELDS = [
  ...(['first_name', 'last_name', 'full_name'] as const),
  ...(['avatar_url', 'description', 'language', 'created_at'] as const),
];

function ofUser(profile: object): Partial<AuthUser> {
  const known = Object.entries(profile).filter(
    ([field, value]) => FIELDS.some((name) => name === field) && typeof value === 'string',
  );
  return Object.fromEntries(known);
}

function whenNothingRecords(act: () => void): () => void {
  if (!isRecordingActive()) {
    act();
    return () => {};
  }
  const stop = onRecordingActiveChange((active) => {
    if (active) return;
    stop();
    act();
  });
  return stop;
}
