import { useQuery } from '@tanstack/react-query';
import { getDocument } from '../../backend/calls/documents';
import { useAuth } from '../../backend/session';
import { useDocsLists } from '../contexts';
import { writeCachedText } from './cache';

/**
 * A document with its stored text. What the list says of it is there at once, and newer; a document that
 * the list has no room for is read by itself.
 */
export function useDocumentRecord(workspaceId: string, id: number) {
  const { getToken } = useAuth();
  const { documents } = useDocsLists();
  const { data, isError, refetch } = useQuery({
    queryKey: ['document', id],
    queryFn: async () => {
      const read = (await getDocument(id, getToken())) ?? null;
      if (read) writeCachedText(workspaceId, id, read.content ?? '');
      return read;
    },
    staleTime: 0,
    gcTime: 0,
    refetchOnWindowFocus: false,
  });
  const listed = documents.find((document) => document.id === id);
  return { document: listed ?? data ?? null, content: data?.content, isError, refetch };
}
