import { useQuery } from '@tanstack/react-query';
import { isRefusal } from '../backend/caller';
import { getWebClip } from '../backend/calls/clips';
import { CLIPS, DOCUMENTS, useRows } from '../backend/lists';
import { useAuth } from '../backend/session';
import { sendWindowEvent } from '../backend/windowEvents';
import { useMayIn } from '../backend/workspace';
import { traducir } from '../i18n';
import type { ItemPaneProps } from '../items/panes';
import { EstadoVacio, NoSePudoLeer } from '../ui/kit';
import { Spinner } from '../ui/Spinner';
import styles from './section/ClipsScreen.module.css';
import { CLIP_TYPES } from './section/useClips';
import { useClipChanges } from './useClipChanges';
import { ClipView } from './view/ClipView';

/** A clip in a tab of another section: one of the workspace, or one that lies in a shared document. */
export function ClipPane({ id, workspaceId, onDelete }: ItemPaneProps) {
  const { rows: clipTypes } = useRows(CLIP_TYPES, workspaceId);
  const { rows: documents } = useRows(DOCUMENTS, workspaceId);
  const changes = useClipChanges(workspaceId);
  const { clip, error, isPending, again } = useClip(Number(id), workspaceId);
  const canWrite = useMayIn(clip?.workspace_id ?? workspaceId, 'write');
  if (clip) {
    return (
      <ClipView
        key={clip.id}
        clip={clip}
        clipTypes={clipTypes}
        documents={documents}
        changes={changes}
        canWrite={canWrite}
        onDelete={onDelete}
        onNavigateToDocument={(documentId) => sendWindowEvent('qv:open-document', { documentId })}
      />
    );
  }
  if (isPending) {
    return (
      <div className={styles.waiting}>
        <Spinner label={traducir('Cargando…')} />
      </div>
    );
  }
  if (!error || isRefusal(error)) return <EstadoVacio title={traducir('Este clip ya no está')} />;
  const texto = traducir('No se pudieron cargar los clips');
  return <NoSePudoLeer grande onReintentar={again} texto={texto} error={error} />;
}

function useClip(id: number, workspaceId: string) {
  const { getToken } = useAuth();
  const { rows, isPending, error, refetch } = useRows(CLIPS, workspaceId);
  const row = rows.find((clip) => clip.id === id);
  const elsewhere = useQuery({
    queryKey: ['clip elsewhere', id],
    queryFn: async () => (await getWebClip(id, getToken())) ?? null,
    enabled: !row && !isPending && !error,
  });
  return {
    clip: row ?? elsewhere.data,
    isPending: isPending || elsewhere.isLoading,
    error: error ?? elsewhere.error,
    again: error ? refetch : elsewhere.refetch,
  };
}
