import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { saysGone } from '../backend/caller';
import { getCanvas } from '../backend/calls/canvases';
import { useAuth } from '../backend/session';

/** Whether an open canvas was deleted, or isn't for this person any more: it left the list, or can't be saved. */
export function useIsGone(id: number, isListed: boolean, isUnsaved: boolean): boolean {
  const { getToken } = useAuth();
  const [wasListed, setWasListed] = useState(isListed);
  if (isListed && !wasListed) setWasListed(true);
  const { data = false } = useQuery({
    queryKey: ['canvas is gone', id, isListed, isUnsaved],
    enabled: isUnsaved || (wasListed && !isListed),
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
