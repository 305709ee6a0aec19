import { useInfiniteQuery } from '@tanstack/react-query';
import { type RefObject, useEffect, useEffectEvent, useRef } from 'react';
import { atlasHistorial } from '../../../backend/calls/atlasEntity';
import { useAuth } from '../../../backend/session';
import type { AtlasHistoryEvent } from '../../../records/atlas';
import { useAtlasHost } from '../../contexts';

export type OriginFilter = 'todo' | 'automatico' | 'mcp' | 'manual';

const PAGE = 40;
/** A page is there before its place scrolls into view. */
const AHEAD = '200px';

/** What happened in the atlas, the last first: a page at a time, as its end comes near. */
export function useAtlasHistory(filter: OriginFilter): {
  events: AtlasHistoryEvent[];
  isFetching: boolean;
  isError: boolean;
  end: RefObject<HTMLDivElement | null>;
} {
  const { workspaceId } = useAtlasHost();
  const { getToken } = useAuth();
  const end = useRef<HTMLDivElement>(null);
  const { data, isError, isFetching, hasNextPage, fetchNextPage } = useInfiniteQuery({
    queryKey: ['atlas history', workspaceId, filter],
    initialPageParam: null as number | null,
    queryFn: ({ pageParam: antesDe }) => {
      const origen = filter === 'todo' ? null : filter;
      return atlasHistorial(workspaceId, { antesDe, origen, limit: PAGE }, getToken());
    },
    getNextPageParam: ({ siguiente }) => siguiente,
    // Each opening begins anew. A page that fails is asked for again by whoever comes back to the end.

    staleTime: 0,
    gcTime: 0,
    retry: false,
    refetchInterval: false,
    refetchOnWindowFocus: false,
  });
  const pages = data?.pages ?? [];

  const reach = useEffectEvent(() => {
    if (!isFetching) void fetchNextPage();
  });
  const count = pages.length;
  // Observed anew after each page: the end may be in sight still.
  useEffect(() => {
    const mark = end.current;
    if (!mark || !hasNextPage || count === 0) return;
    const observer = new IntersectionObserver(
      (entries) => entries.some(({ isIntersecting }) => isIntersecting) && reach(),
      { rootMargin: AHEAD, scrollMargin: AHEAD },
    );
    observer.observe(mark);
    return () => observer.disconnect();
  }, [hasNextPage, count]);
  return { events: pages.flatMap(({ items }) => items), isFetching, isError, end };
}
