import { skipToken, useQuery } from '@tanstack/react-query';
import { getNoteClosureContent } from '../../backend/calls/days';
import { useAuth } from '../../backend/session';
import type { DailyNote } from '../../records/dailyNote';
import { useDailyScreen } from '../screen/context';

/** What was saved when a day was closed. It never changes; one that can't be read is asked for again later. */
export function useClosure({
  closed_at,
  closure_id: id,
}: Pick<DailyNote, 'closed_at' | 'closure_id'>) {
  const { workspaceId } = useDailyScreen();
  const { getToken } = useAuth();
  return useQuery({
    queryKey: ['day-closure', workspaceId, id],
    queryFn: closed_at && id ? () => getNoteClosureContent(workspaceId, id, getToken()) : skipToken,
    staleTime: Number.POSITIVE_INFINITY,
  });
}
