import { useMemo } from 'react';
import { sendWindowEvent } from '../../../backend/windowEvents';
import { traducir } from '../../../i18n';
import { useChangeItem } from '../../../items/changes';
import { ParentDocPicker } from '../../../items/folder';
import { Breadcrumbs } from '../../../items/header';
import { documentTree } from '../../../records/documentTree';
import { EntityChips } from '../../list/EntityChips';
import { useOpenRecap } from '../context';

const MOST_ANCESTORS = 6;

/** The documents in which the recap lies, another one for it, and the projects and people it is filed under. */
export function RecapPath({ onBack }: { onBack?: () => void }) {
  const { recap, documents, isOwn, workspaceId, update } = useOpenRecap();
  const { changeItem } = useChangeItem(workspaceId);
  const folder = recap.parent_document_id;
  const ancestors = useMemo(
    () => documentTree(documents).path(folder).slice(-MOST_ANCESTORS),
    [documents, folder],
  );

  async function moveTo(id: string) {
    const parent_document_id = id ? Number(id) : null;
    const ref = { type: 'recap', id: recap.id } as const;
    if (!(await changeItem(ref, { folder: parent_document_id }))) return;
    update({ parent_document_id });
    sendWindowEvent('qv:meeting-saved');
  }
  return (
    <Breadcrumbs
      background="none"
      ancestors={ancestors}
      onNavigate={(id) => sendWindowEvent('qv:chat-open-document', { id })}
      raiz={{ name: 'Recaps', onClick: onBack }}
      actual={recap.name || traducir('Sin título')}
      trailing={
        <>
          {isOwn && (
            <ParentDocPicker
              type="recap"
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
