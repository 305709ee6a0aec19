import { type QueryClient, queryOptions, useQuery, useQueryClient } from '@tanstack/react-query';
import { useCallback } from 'react';
import { listarArbolesVistos } from '../../backend/calls/sharing';
import type { RowId } from '../../backend/events';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import type { Document } from '../../records/document';
import { documentTree } from '../../records/documentTree';
import type { ArbolVisto } from '../../records/sharing';
import { avisar, ofrecerDeshacer } from '../../ui/kit';
import type { TipoDeItem } from '../folder/destinations';
import { type Path, quienesVen } from './seen';

const NONE: readonly ArbolVisto[] = [];

/** Whoever belongs to another workspace is told no names: there it is for others to know. */
const reading = (workspaceId: string, getToken: () => string | null) =>
  queryOptions({
    queryKey: ['arboles vistos', workspaceId],
    queryFn: () => listarArbolesVistos(workspaceId, getToken()),
    staleTime: 0,
    retry: false,
  });

/** The documents of a workspace that show others what somebody puts into them. */
export function useSeenTrees(workspaceId: string | null | undefined): readonly ArbolVisto[] {
  const { getToken } = useAuth();
  const enabled = Boolean(workspaceId);
  return useQuery({ ...reading(workspaceId ?? '', getToken), enabled }).data ?? NONE;
}

/** Says who sees what is put at the end of a path; empty for nobody from outside. */
export function useQuienesVen(path: Path, type: TipoDeItem): string {
  const last = path.at(-1);
  return sentenceOn(useSeenTrees(last?.shared ? null : last?.workspace_id), path, [type]);
}

function sentenceOn(
  trees: readonly ArbolVisto[],
  path: Path,
  types: readonly TipoDeItem[],
): string {
  const last = path.at(-1);
  if (last?.shared) {
    // Into a document that is shared without its tree go files alone: all else stays one's own.
    const isInside = last.tree_permission === 'edit' || types.includes('file');
    return isInside
      ? traducir(
          'Adentro queda en el workspace de quien compartió ese documento, y lo ven todos ahí.',
        )
      : '';
  }
  const quienes = [...new Set(types.flatMap((type) => quienesVen(trees, path, type)))];
  return quienes.length > 0
    ? traducir('Adentro lo ven también: {{quienes}}.', { quienes: quienes.join(', ') })
    : '';
}

const SHOWN_MS = 12_000;

/** The same of what is being made in a document, or brought into it, where nobody was asked before. */
export function useSayWhoSees(workspaceId: string) {
  const client = useQueryClient();
  const { getToken } = useAuth();
  return useCallback(
    async (
      types: TipoDeItem | readonly TipoDeItem[],
      folder: number | null,
      documents: readonly Document[],
    ) => {
      if (folder === null) return;
      const trees = await client.fetchQuery(reading(workspaceId, getToken)).catch(() => NONE);
      const said = sentenceOn(trees, documentTree(documents).path(folder), [types].flat());
      if (said) avisar(said, { tipo: 'info', duracion: SHOWN_MS });
    },
    [client, workspaceId, getToken],
  );
}

interface Moved {
  id: RowId;
  type: TipoDeItem;
  name: string;
  from: number | null;
  to: number | null;
  documents: readonly Document[];
  onUndo: () => unknown;
}

/** Says who sees something now that didn't before, once it was put into a document, and offers to take that back. */
export function useTellSeen(workspaceId: string) {
  const client = useQueryClient();
  const { getToken } = useAuth();
  return useCallback(
    async (moved: Moved) => {
      const added = await newlySeenBy(client, reading(workspaceId, getToken), moved);
      if (added.length === 0) return;
      const names = { n: moved.name || traducir('Sin título'), quienes: added.join(', ') };
      ofrecerDeshacer({
        message: traducir('Ahora también ven «{{n}}»: {{quienes}}.', names),
        onUndo: moved.onUndo,
        duration: SHOWN_MS,
      });
    },
    [client, workspaceId, getToken],
  );
}

async function newlySeenBy(
  client: QueryClient,
  asked: ReturnType<typeof reading>,
  { id, type, from, to, documents }: Moved,
): Promise<string[]> {
  if (to === null || from === to) return [];
  const trees = await client.fetchQuery(asked).catch(() => NONE);
  const tree = documentTree(documents);
  const own = type === 'document' && trees.find((each) => each.id === id);
  const before = [
    ...quienesVen(trees, tree.path(from), type),
    ...(own ? [...own.quienes, ...own.quienes_sin_arbol] : []),
  ];
  return quienesVen(trees, tree.path(to), type).filter((each) => !before.includes(each));
}
