import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { getUserProfile, updateUserProfile } from '../../backend/calls/workspaces';
import { showInReading } from '../../backend/lists';
import { useAuth } from '../../backend/session';
import type { NotificationPrefs } from '../../records/profile';
import { useCambioRapido } from '../../ui/kit';

const KEY = ['notification prefs'];

/** What the person wants to be told. A change shows at once, and goes back where it can't be saved. */
export function useNotificationPrefs() {
  const { getToken } = useAuth();
  const client = useQueryClient();
  const [error, setError] = useState('');
  const cambiar = useCambioRapido<NotificationPrefs>(setError);
  const { data, isPending, isError, refetch } = useQuery({
    queryKey: KEY,
    queryFn: async () => (await getUserProfile(getToken()))?.notification_prefs ?? {},
    staleTime: 0,
    // What is read while a change is on its way would show the old state.
    refetchOnWindowFocus: false,
  });

  const save = (wanted: NotificationPrefs) =>
    cambiar('', {
      from: data ?? {},
      to: wanted,
      show: (prefs) => void showInReading(client, KEY, prefs),
      save: (prefs) => updateUserProfile({ notification_prefs: prefs }, getToken()),
    });
  return { prefs: data, isPending, isError, refetch, save, error };
}
