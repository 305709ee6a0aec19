import { useQuery } from '@tanstack/react-query';
import { callForData } from '../calls/request';
import { useAuth } from './AuthContext';
import type { AccountFlags } from './types';

/** What the signed-in account may see beyond others. An account that can't be asked has nothing. */
export function useAccountFlags(): AccountFlags {
  const { user, getToken } = useAuth();
  const { data, isPending } = useQuery({
    queryKey: ['account-flags', user?.id],
    queryFn: async () => (await readFlags(getToken())) ?? {},
    enabled: Boolean(user),
  });
  return {
    isAdmin: data?.is_admin === true,
    beta_tester: data?.beta_tester === true,
    ve_inicio: data?.ve_inicio === true,
    resolved: Boolean(user) && !isPending,
  };
}

const readFlags = (token: string | null) => callForData('account-flags', {}, token, 'GET');
