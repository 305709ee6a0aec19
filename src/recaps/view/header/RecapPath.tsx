import { useMemo } from 'react';
import { changeMeeting } from '../../../backend/calls/recaps';
import { useAuth } from '../../../backend/session';
import { sendWindowEvent } from '../../../backend/windowEvents';
import { traducir } from '../../../i18n';
import { ParentDocPicker } from '../../../items/folder';
import { Breadcrumbs } from '../../../items/header';
import { documentTree } from '../../../records/documentTree';
import { mostrarError } from '../../../ui/kit';
import { EntityChips } from '../../list/EntityChips';
import { useOpenRecap } from '../context';

const MOST_ANCESTORS = 6;

/** The documents in which the recap lies, another one for it, and the projects and people it is filed under. */
export function RecapPath({ onBack }: { onBack?: () => void }) {
  const { recap, documents, isOwn, update } = useOpenRecap();
  const { getToken } = useAuth();
  const folder = recap.parent_document_id;
  const ancestors = useMemo(
    () => documentTree(documents).path(folder).slice(-MOST_ANCESTORS),
    [documents, folder],
  );

  async function moveTo(id: string) {
    const parent_document_id = id ? Number(id) : null;
    try {
      await changeMeeting(recap.id, { parent_document_id }, getToken());
    } catch (error) {
      console.error('[recap] parent document:', error);
      return mostrarError(traducir('No se pudo mover el recap.'));
    }
    update({ parent_document_id });
    sendWindowEvent('qv:meeting-saved');
  }
  return (
    <Breadcrumbs
      ancestors={ancestors}
      onNavigate={(id) => sendWindowEvent('qv:chat-open-document', { id })}
      raiz={{ name: 'Recaps', onClick: onBack }}
      actual={recap.name || traducir('Sin título')}
      trailing={
        <>
          {isOwn && (
            <ParentDocPicker
              iconOnly
              documents={documents}
              value={folder ? String(folder) : ''}
              onChange={(id) => void moveTo(id)}
            />
          )}
          <EntityChips entities={recap.entities ?? []} />
        </>
      }
    />
  );
}
