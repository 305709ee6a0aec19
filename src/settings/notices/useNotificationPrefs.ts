import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useMemo, useState } from 'react';
import { getUserProfile, updateUserProfile } from '../../backend/calls/workspaces';
import { lastWishes } from '../../backend/lastWish';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import type { NotificationPrefs } from '../../records/profile';
import { textoDeError } from '../../ui/textoDeError';

const KEY = ['notification prefs'];

/** What the person wants to be told. A change shows at once, and goes back where it can't be saved. */
export function useNotificationPrefs() {
  const { getToken } = useAuth();
  const client = useQueryClient();
  const [error, setError] = useState('');
  const settle = useMemo(lastWishes<NotificationPrefs>, []);
  const { data, isPending, isError, refetch } = useQuery({
    queryKey: KEY,
    queryFn: async () => (await getUserProfile(getToken()))?.notification_prefs ?? {},
    staleTime: 0,
    // What is read while a change is on its way would show the old state.
    refetchOnWindowFocus: false,
  });

  async function save(wanted: NotificationPrefs) {
    const show = (prefs: NotificationPrefs) => client.setQueryData(KEY, prefs);
    setError('');
    show(wanted);
    const settled = await settle('', {
      from: data ?? {},
      to: wanted,
      save: (prefs) => updateUserProfile({ notification_prefs: prefs }, getToken()),
    });
    if (!settled?.error) return;
    show(settled.saved);
    setError(textoDeError(settled.error, traducir('No se pudo guardar.')));
  }
  return { prefs: data, isPending, isError, refetch, save, error };
}
