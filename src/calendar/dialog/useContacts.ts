import { keepPreviousData, useQuery } from '@tanstack/react-query';
import { searchContacts } from '../../backend/calls/calendar';
import { useAuth } from '../../backend/session';
import { useSettled } from '../../ui/useSettled';

const REST_MS = 220;

interface Options {
  workspaceId: string;
  accountId: string | null;
  typed: string;
  isOpen: boolean;
}

/** The contacts for what is typed. Those of the former text stay until the answer is there. */
export function useContacts({ workspaceId, accountId, typed, isOpen }: Options) {
  const { getToken } = useAuth();
  const rested = useSettled(typed, REST_MS);
  const q = typed ? rested : '';
  const { data, isFetching } = useQuery({
    queryKey: ['contacts', workspaceId, accountId, q],
    queryFn: async () => ({
      ...(await searchContacts(workspaceId, { q, accountId }, getToken())),
      askedFor: q,
    }),
    enabled: isOpen,
    placeholderData: keepPreviousData,
    // Contacts may have been connected in another window.
    refetchOnWindowFocus: 'always',
    retry: false,
  });
  return {
    suggestions: data?.sugeridos ?? [],
    askedFor: data?.askedFor ?? '',
    canConnect: data?.directorio?.conectable === true,
    isSearching: isOpen && (isFetching || q !== typed),
  };
}
