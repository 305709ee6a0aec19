import { useEffect, useEffectEvent } from 'react';
import { listClipTypes } from '../../backend/calls/clips';
import { ARTIFACTS, CLIPS, DOCUMENTS, type List, useRows } from '../../backend/lists';
import type { ClipType } from '../../records/clip';

/** The types come with the clips that the server files under them. */
export const CLIP_TYPES: List<ClipType> = {
  name: 'clip types',
  read: listClipTypes,
  event: 'workspace:clips:changed',
  kind: 'clip',
};

const LOOK_AGAIN_MS = 6000;
const STALE_MS = 20_000;

/** All that the section shows. While the server reads new clips, it looks whether it is through. */
export function useClips(workspaceId: string, isActive: boolean) {
  const clips = useRows(CLIPS, workspaceId);
  const { rows: clipTypes } = useRows(CLIP_TYPES, workspaceId);
  const { rows: documents } = useRows(DOCUMENTS, workspaceId);
  const { rows: artifacts } = useRows(ARTIFACTS, workspaceId);

  const { refetch } = clips;
  const isAnyUnread = clips.rows.some(({ classified_at }) => !classified_at);
  useEffect(() => {
    if (!isActive || !isAnyUnread) return;
    const timer = setInterval(() => void refetch(), LOOK_AGAIN_MS);
    return () => clearInterval(timer);
  }, [isActive, isAnyUnread, refetch]);

  useReturning(isActive, () => void refetch());
  return { clips, clipTypes, documents, artifacts };
}

/** Whoever comes back to the section after a while sees it as it is now. */
function useReturning(isActive: boolean, look: () => void) {
  const lookAgain = useEffectEvent(look);
  useEffect(() => {
    if (!isActive) return;
    let last = Date.now();
    const onReturn = () => {
      if (document.hidden || Date.now() - last < STALE_MS) return;
      last = Date.now();
      lookAgain();
    };
    lookAgain();
    window.addEventListener('focus', onReturn);
    document.addEventListener('visibilitychange', onReturn);
    return () => {
      window.removeEventListener('focus', onReturn);
      document.removeEventListener('visibilitychange', onReturn);
    };
  }, [isActive]);
}
