import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { saysGone } from '../backend/caller';
import { getCanvas } from '../backend/calls/canvases';
import { useAuth } from '../backend/session';
import type { SaveState } from '../backend/typedText';

/** Whether an open canvas was deleted, or isn't for this person any more: it left the list, or can't be saved. */
export function useIsGone(id: number, isListed: boolean, saveState: SaveState): boolean {
  const { getToken } = useAuth();
  const [wasListed, setWasListed] = useState(isListed);
  if (isListed && !wasListed) setWasListed(true);
  // Until a save succeeds: trying again changes nothing yet.
  const [isUnsaved, setIsUnsaved] = useState(false);
  const fails = saveState === 'error' || (saveState === 'saving' && isUnsaved);
  if (fails !== isUnsaved) setIsUnsaved(fails);
  const isSuspect = isUnsaved || (wasListed && !isListed);
  const { data = false } = useQuery({
    queryKey: ['canvas is gone', id, isListed, isUnsaved],
    enabled: isSuspect,
    placeholderData: (before) => (isSuspect ? before : undefined),
    gcTime: 0,
    async queryFn() {
      try {
        await getCanvas(id, getToken(), []);
        return false;
      } catch (error) {
        if (saysGone(error)) return true;
        throw error;
      }
    },
  });
  return data;
}
