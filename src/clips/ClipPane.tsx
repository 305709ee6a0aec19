import { CLIPS, DOCUMENTS, useRows } from '../backend/lists';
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

/** A clip in a tab of another section. */
export function ClipPane({ id, workspaceId, onDelete }: ItemPaneProps) {
  const { rows, estado, error, refetch } = useRows(CLIPS, workspaceId);
  const { rows: clipTypes } = useRows(CLIP_TYPES, workspaceId);
  const { rows: documents } = useRows(DOCUMENTS, workspaceId);
  const changes = useClipChanges(workspaceId);
  const canWrite = useMayIn(workspaceId, 'write');
  const clip = rows.find((each) => String(each.id) === String(id));
  if (clip) {
    return (
      <ClipView
        key={clip.id}
        {...{ clip, clipTypes, documents, changes, canWrite, onDelete }}
        onNavigateToDocument={(documentId) => sendWindowEvent('qv:open-document', { documentId })}
      />
    );
  }
  if (estado === 'fallo') {
    const texto = traducir('No se pudieron cargar los clips');
    return <NoSePudoLeer grande onReintentar={refetch} {...{ texto, error }} />;
  }
  if (estado === 'cargando') {
    return (
      <div className={styles.waiting}>
        <Spinner label={traducir('Cargando…')} />
      </div>
    );
  }
  return <EstadoVacio title={traducir('Este clip ya no está')} />;
}
