import { useQuery } from '@tanstack/react-query';
import { getCanvas } from '../../backend/calls/canvases';
import { useAuth } from '../../backend/session';
import type { Canvas } from '../../records/canvas';

/** A canvas with its scene, read anew whenever it is opened. Its pictures follow. */
export function useCanvas(id: number) {
  const { getToken } = useAuth();
  const { data, isFetchedAfterMount, isError, error, refetch } = useQuery({
    queryKey: ['canvas', id],
    queryFn: async (): Promise<Canvas> => {
      const canvas = await getCanvas(id, getToken(), []);
      if (!canvas) throw new Error(`Canvas ${id} came without data`);
      return canvas;
    },
    // An old scene would only be drawn twice.
    gcTime: 0,
    // Also where another section still has it open.
    refetchOnMount: 'always',
  });
  return { canvas: isFetchedAfterMount ? data : undefined, isError, error, refetch };
}
