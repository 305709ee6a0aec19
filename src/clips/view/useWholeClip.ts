import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { getWebClip, reanalyzeWebClip } from '../../backend/calls/clips';
import { CLIPS, showInReading, showSaved } from '../../backend/lists';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import type { WebClip } from '../../records/clip';
import { cambioOptimista } from '../../ui/kit';

/** What the list leaves out of a clip: the page, its summary and the key points. */
export function useWholeClip(row: WebClip) {
  const client = useQueryClient();
  const { getToken } = useAuth();
  const { data, isPending, error, refetch } = useQuery({
    // Read again once the server has read the page anew.
    queryKey: ['clip', row.id, row.classified_at],
    queryFn: async () => {
      const clip = await getWebClip(row.id, getToken());
      if (!clip) throw new Error('No clip came');
      // The list may be older than what a colleague wrote, which the next letter here would take back.
      showInList(clip);
      return clip;
    },
    placeholderData: (before) => before,
  });
  const showInList = ({ content_html, content_md, selection_md, ...light }: WebClip) =>
    showSaved(client, CLIPS, light.workspace_id, {
      apply: (rows) => rows.map((each) => (each.id === light.id ? { ...each, ...light } : each)),
    });
  return { clip: data, isLoading: isPending, error, again: refetch };
}

/** Has the server read the page once more. */
export function useReanalysis({ id, workspace_id: workspaceId }: WebClip) {
  const client = useQueryClient();
  const { getToken } = useAuth();
  const [isReading, setReading] = useState(false);
  async function reanalizarClip() {
    if (isReading) return;
    setReading(true);
    await cambioOptimista({
      error: traducir('No se pudo volver a leer la página.'),
      guardar: async () => {
        const answer = await reanalyzeWebClip(id, getToken());
        if (!answer) return;
        const { content_html, content_md, selection_md, ...light } = answer.clip;
        void showInReading(client, ['clip', id, light.classified_at], answer.clip);
        showSaved(client, CLIPS, workspaceId, {
          apply: (rows) =>
            rows.map((row) =>
              row.id === id ? { ...row, ...light, entities: answer.entities } : row,
            ),
        });
      },
    });
    setReading(false);
  }
  return { isReading, reanalizarClip };
}
