import { useQuery } from '@tanstack/react-query';
import { sugerirEmails } from '../../backend/calls/sharing';
import { useAuth } from '../../backend/session';

const NINGUNO: readonly string[] = [];

/** Addresses that the user has to do with already. Without them one types. */
export function useEmailsSugeridos(): readonly string[] {
  const { getToken } = useAuth();
  const { data } = useQuery({
    queryKey: ['emails sugeridos'],
    queryFn: () => sugerirEmails(getToken()),
    staleTime: 60_000,
  });
  return data ?? NINGUNO;
}
