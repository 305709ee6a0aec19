import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { getWorkspacePrefs } from '../../backend/calls/workspaces';
import { DOCUMENTS, ENTITIES, MEETINGS, useRows } from '../../backend/lists';
import { useAuth } from '../../backend/session';
import { useWorkspace } from '../../backend/workspace';
import { normalizarTablero, type Tablero } from '../../records/board';
import { nuevaHoja, nuevoGrupo } from '../../records/conditions';
import type { Document } from '../../records/document';
import { Button } from '../../ui/Button';
import { RecapMenu, type RecapMenuProps } from '../menu';
import { CompartirTableroModal, ShareDocumentModal, ShareRecapModal } from '../share';
import { OpenItem } from './OpenItem';

type Opened = Pick<Document, 'id' | 'name' | 'workspace_id' | 'parent_document_id'> & {
  kind: 'document' | 'meeting';
  received: boolean;
};

const NOWHERE = { workspace_id: '', parent_document_id: null };

export function Gallery() {
  const { getToken, isAuthenticated } = useAuth();
  const { selectedWorkspaceId: workspaceId } = useWorkspace();
  const documents = useRows(DOCUMENTS, workspaceId).rows;
  const meetings = useRows(MEETINGS, workspaceId).rows;
  const entities = useRows(ENTITIES, workspaceId).rows;
  const { data: stored } = useQuery({
    queryKey: ['prefs', workspaceId],
    queryFn: () => getWorkspacePrefs(workspaceId ?? '', getToken()),
    enabled: Boolean(workspaceId),
  });
  const [opened, setOpened] = useState<Opened | null>(null);
  const [menu, setMenu] = useState<RecapMenuProps['menu']>(null);
  const [board, setBoard] = useState<Tablero | null>(null);
  if (!isAuthenticated || !workspaceId) return <p>Sign in on this address first.</p>;

  const saved = Array.isArray(stored?.tableros) ? stored.tableros.map(normalizarTablero) : [];
  const boards = [
    ...saved,
    normalizarTablero({ id: 'gallery-all', nombre: 'Todas las tareas' }),
    ...entities.slice(0, 3).map(({ id, canonical_name: name, type = null }) =>
      normalizarTablero({
        id: `gallery-${id}`,
        nombre: name,
        condiciones: { raiz: nuevoGrupo('all', [nuevaHoja(type, String(id))]) },
      }),
    ),
  ];
  const items: Opened[] = [
    ...documents.map((document) => ({
      ...document,
      kind: 'document' as const,
      received: document.shared ?? false,
    })),
    ...meetings.map((meeting) => ({ ...meeting, kind: 'meeting' as const, received: false })),
  ];
  const close = () => setOpened(null);
  return (
    <main style={{ display: 'flex', flexWrap: 'wrap', gap: 8, padding: 24 }}>
      <OpenItem documents={documents} />
      {items.map((item) => (
        <Button
          key={`${item.kind}${item.id}`}
          onClick={() => setOpened(item)}
          onContextMenu={(event) => {
            const recap = meetings.find(({ id }) => item.kind === 'meeting' && id === item.id);
            event.preventDefault();
            if (recap) setMenu({ recap, ancla: { x: event.clientX, y: event.clientY } });
          }}
        >
          {item.name || item.kind}
        </Button>
      ))}
      {boards.map((each) => (
        <Button key={each.id} variant="quiet" onClick={() => setBoard(each)}>
          {each.nombre}
        </Button>
      ))}
      <RecapMenu menu={menu} onCerrar={() => setMenu(null)} />
      <ShareDocumentModal
        isOpen={opened?.kind === 'document'}
        documentId={opened?.id ?? 0}
        documentName={opened?.name ?? ''}
        canPublish={!opened?.received}
        lugar={opened ?? NOWHERE}
        onClose={close}
      />
      <ShareRecapModal
        isOpen={opened?.kind === 'meeting'}
        meetingId={opened?.id ?? 0}
        meetingName={opened?.name ?? ''}
        lugar={opened ?? NOWHERE}
        onClose={close}
      />
      <CompartirTableroModal
        isOpen={board !== null}
        tablero={board}
        workspaceId={workspaceId}
        onClose={() => setBoard(null)}
      />
    </main>
  );
}
