import { useEffect } from 'react';
import { getUserProfile } from '../../backend/calls/workspaces';
import { type AuthUser, useAuth } from '../../backend/session';
import { cambiarIdioma } from '../../i18n';
import { isRecordingActive, onRecordingActiveChange } from '../../platform/recordingGuard';
import type { UserProfile } from '../../records/profile';

/** Takes over what the person has set on whatever device: names, picture and language. */
export function usePerfil(): void {
  const { token, updateUser } = useAuth();
  useEffect(() => {
    if (!token) return;
    let isCurrent = true;
    let stopWaiting = () => {};
    const adopt = (profile: UserProfile | undefined) => {
      if (!profile || !isCurrent) return;
      updateUser(ofUser(profile));
      // Another language loads the page anew, which would cut a recording.
      stopWaiting = whenNothingRecords(() => cambiarIdioma(profile.language));
    };
    getUserProfile(token)
      .then(adopt)
      .catch(() => {});
    return () => {
      isCurrent = false;
      stopWaiting();
    };
  }, [token, updateUser]);
}

const FIELDS = [
  ...(['first_name', 'last_name', 'full_name'] as const),
  ...(['avatar_url', 'description', 'language'] as const),
];

function ofUser(profile: UserProfile): Partial<AuthUser> {
  const known = FIELDS.filter((field) => typeof profile[field] === 'string');
  return Object.fromEntries(known.map((field) => [field, profile[field]]));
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
