import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { type ReactNode, useMemo } from 'react';
import { isRefusal, ServerFunctionError } from '../backend/caller';
import { useAuth } from '../backend/session';
import { isWithoutAnswer } from '../backend/untilAnswered';

const MINUTE_MS = 60_000;

/** Each account has a cache of its own, so that nothing of one is ever shown to the next. */
export function UserQueryCache({ children }: { children: ReactNode }) {
  const userId = useAuth().user?.id;
  // biome-ignore lint/correctness/useExhaustiveDependencies: another account, another cache.
  const client = useMemo(createQueryClient, [userId]);
  return <QueryClientProvider client={client}>{children}</QueryClientProvider>;
}

const AGAIN_MS = 10_000;

/** What is shown and couldn't be read comes by itself, where the reason may pass. */
const untilRead = ({ state }: { state: { status: string; error: Error | null } }) =>
  state.status === 'error' && mayPass(state.error) && AGAIN_MS;

const mayPass = (error: unknown) =>
  isWithoutAnswer(error) || (error instanceof ServerFunctionError && !isRefusal(error));

function createQueryClient(): QueryClient {
  return new QueryClient({
    defaultOptions: {
      // The backend may be on this very machine, reachable without any network.
      queries: {
        staleTime: 10 * MINUTE_MS,
        gcTime: 30 * MINUTE_MS,
        // What was refused is refused again.
        retry: (failures, error) => failures < 1 && !isRefusal(error),
        refetchInterval: untilRead,
        networkMode: 'always',
        // What could not be read meanwhile. It is off by itself where the network isn't asked.
        refetchOnReconnect: true,
      },
      mutations: { networkMode: 'always' },
    },
  });
}
