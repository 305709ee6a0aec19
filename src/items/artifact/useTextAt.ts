import { useQuery } from '@tanstack/react-query';

/** The text that stands at a signed address; nothing without one. */
export function useTextAt(address: string) {
  const { data, error, refetch } = useQuery({
    queryKey: ['text at', address],
    queryFn: async ({ signal }) => {
      const response = await fetch(address, { signal });
      if (!response.ok) throw new Error(`${response.status} for a stored text`);
      return response.text();
    },
    enabled: address !== '',
    staleTime: Number.POSITIVE_INFINITY,
    gcTime: 0,
  });
  return { text: data, error, again: refetch };
}
