import { type QueryClient, useQuery } from '@tanstack/react-query';
import { useEffect } from 'react';
import { getDocumentReferences } from '../../backend/calls/documents';
import { onDataChanged } from '../../backend/dataChanged';
import { useAuth } from '../../backend/session';
import type { ItemToOpen } from '../items';

/** What the texts of the workspace's documents point to: ids as texts, and addresses of files. */
export interface RefSets {
  docs: ReadonlySet<string>;
  canvases: ReadonlySet<string>;
  recaps: ReadonlySet<string>;
  files: ReadonlySet<string>;
  urls: ReadonlySet<string>;
}

const NONE: ReadonlySet<string> = new Set();
const NO_REFERENCES: RefSets = {
  docs: NONE,
  canvases: NONE,
  recaps: NONE,
  files: NONE,
  urls: NONE,
};

const keyOf = (workspaceId: string) => ['document references', workspaceId] as const;

export function useRefSets(workspaceId: string): RefSets {
  const { getToken } = useAuth();
  const { data = NO_REFERENCES, refetch } = useQuery({
    queryKey: keyOf(workspaceId),
    queryFn: async (): Promise<RefSets> => {
      const found = await getDocumentReferences(workspaceId, getToken());
      return {
        docs: new Set(found.docIds),
        canvases: new Set(found.canvasIds),
        recaps: new Set(found.recapIds),
        files: new Set(found.fileIds),
        urls: new Set(found.urls),
      };
    },
  });
  useEffect(
    () =>
      onDataChanged(['document', 'canvas', 'meeting', 'file'], () => void refetch(), {
        workspaceId,
      }),
    [refetch, workspaceId],
  );
  return data;
}

export function isReferenced(refs: RefSets, { type, id, file }: ItemToOpen): boolean {
  const sets = { document: refs.docs, canvas: refs.canvases, recap: refs.recaps, file: refs.files };
  const isNamed = type in sets && sets[type as keyof typeof sets].has(String(id));
  return isNamed || (file !== undefined && refs.urls.has(file.file_url));
}

const AFTER_MS = 1_500;
let timer: ReturnType<typeof setTimeout>;

/** A text was saved: once nobody writes any more, what it points to is asked for. */
export function scheduleRefRefresh(client: QueryClient, workspaceId: string) {
  clearTimeout(timer);
  timer = setTimeout(
    () => void client.invalidateQueries({ queryKey: keyOf(workspaceId) }),
    AFTER_MS,
  );
}
