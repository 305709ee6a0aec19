import { useEffect, useEffectEvent } from 'react';
import { useAuth } from '../session';
import { activarAtajoDeVoz, vigilarAtajoDeVoz } from '../voiceShortcut';

/** On an iPhone, the system may speak to the workspace for whoever is signed in. */
export function useVoiceShortcut(workspaceId: string | null) {
  const { user, getToken } = useAuth();
  const userId = user?.id;
  const isPlaceKnown = workspaceId !== null;

  const activate = useEffectEvent(() => activarAtajoDeVoz(getToken(), workspaceId));
  useEffect(() => {
    if (userId && isPlaceKnown) void activate();
  }, [userId, isPlaceKnown]);

  useEffect(vigilarAtajoDeVoz, []);
}
