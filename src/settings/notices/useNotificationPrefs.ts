import { useMutation, useQuery, useQueryClient } from '@tanstack/react-query';
import { getUserProfile, updateUserProfile } from '../../backend/calls/workspaces';
import { useAuth } from '../../backend/session';
import type { NotificationPrefs } from '../../records/profile';

const KEY = ['notification prefs'];

/** What the person wants to be told. A change shows at once, and goes back where it can't be saved. */
export function useNotificationPrefs() {
  const { getToken } = useAuth();
  const client = useQueryClient();
  const { data, isPending, isError, refetch } = useQuery({
    queryKey: KEY,
    queryFn: async () => (await getUserProfile(getToken()))?.notification_prefs ?? {},
    staleTime: 0,
  });
  const saving = useMutation({
    // One after the other: the last wish is the one that stays.
    scope: { id: KEY[0] as string },
    mutationFn: (prefs: NotificationPrefs) =>
      updateUserProfile({ notification_prefs: prefs }, getToken()),
    onError: () => void refetch(),
  });
  return {
    ...{ prefs: data, isPending, isError, refetch },
    error: saving.error,
    save(prefs: NotificationPrefs) {
      client.setQueryData(KEY, prefs);
      saving.mutate(prefs);
    },
  };
}
