import { useQuery } from '@tanstack/react-query';
import { useEffect, useRef, useState } from 'react';
import { saysGone } from '../../backend/caller';
import { getDocument } from '../../backend/calls/documents';
import { eventBus } from '../../backend/events';
import { useAuth } from '../../backend/session';
import type { Document } from '../../records/document';
import { useDocsActions, useDocsLists } from '../contexts';
import { writeCachedText } from './cache';

/**
 * A document with its stored text. What the list says of it is there at once, and newer; a document that
 * the list has no room for is read by itself.
 */
export function useDocumentRecord(workspaceId: string, id: number) {
  const { getToken } = useAuth();
  const { documents } = useDocsLists();
  const { open } = useDocsActions();
  const { data, dataUpdatedAt, error, refetch } = useQuery({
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
  const isListed = listed !== undefined;
  const wasListed = useRef(isListed);
  useEffect(() => {
    // Somebody may have deleted it.
    if (wasListed.current && !isListed) void refetch();
    wasListed.current = isListed;
  }, [isListed, refetch]);
  // No list tells of it that somebody may write in it now, or not read it any more.
  useEffect(
    () => (isListed ? undefined : eventBus.on('workspace:documents:changed', () => void refetch())),
    [isListed, refetch],
  );
  const name = isListed ? undefined : data?.name;
  useEffect(() => {
    if (name) open({ type: 'document', id, name });
  }, [open, id, name]);

  // What was read before it left the list is older than what the list said last.
  const [last, setLast] = useState<{ row: Document; readAt: number } | null>(null);
  if (listed && (listed !== last?.row || dataUpdatedAt !== last.readAt)) {
    setLast({ row: listed, readAt: dataUpdatedAt });
  }
  const newest = last?.readAt === dataUpdatedAt ? last.row : data;
  // Without an answer what is known stays: somebody may be writing in it.
  const read = saysGone(error) ? null : (newest ?? null);
  return { document: listed ?? read, content: data?.content, error, refetch };
}
