import { useState } from 'react';
import { DOCUMENTS, useRows } from '../../backend/lists';
import { useMayIn, useWorkspace, useWorkspacesWhere } from '../../backend/workspace';
import { traducir } from '../../i18n';
import { type AccionDeMenu, type Ancla, MenuDeOpciones } from '../../ui/kit';
import { MoveItemDialog } from '../folder';
import { gotoCalendarAt, openRecapChat } from '../goTo';
import { useElegirDestino } from '../move/useElegirDestino';
import { ShareRecapModal } from '../share';
import { type FilaDeRecap, type ManejadoresDeItem, recapMenuItems } from './itemMenus';
import { type ListaDeRecaps, useMoverRecap } from './useMoverRecap';

export interface RecapMenuProps {
  /** The menu shows while this is set. What it opened stays until it is closed itself. */
  menu: { ancla: Ancla; recap: FilaDeRecap } | null;
  onCerrar: () => void;
  /** Replaces what the menu does by itself; undefined takes an entry away. */
  on?: ManejadoresDeItem;
  /** What shows the recap beside the lists that sections have. */
  lista?: ListaDeRecaps;
  seleccionado?: boolean;
  workspaceId?: string | null;
  /** Entries of the screen's own. */
  otras?: readonly AccionDeMenu[];
  /** Offers the moves alone. */
  soloMover?: boolean;
}

/** What can be done with a recap, wherever it shows. */
export function RecapMenu({
  menu,
  onCerrar,
  on,
  lista,
  seleccionado,
  workspaceId,
  otras = [],
  soloMover = false,
}: RecapMenuProps) {
  const { selectedWorkspaceId } = useWorkspace();
  const writable = useWorkspacesWhere('write');
  const workspace = workspaceId ?? selectedWorkspaceId ?? '';
  const mayWrite = useMayIn(workspace, 'write');
  const mover = useMoverRecap(workspace, lista);
  const { abrir: elegir, elemento } = useElegirDestino(workspace);
  const [inFolders, setInFolders] = useState<FilaDeRecap | null>(null);
  const [shared, setShared] = useState<FilaDeRecap | null>(null);
  const { rows: documents } = useRows(DOCUMENTS, inFolders && workspace);

  /** What others shared stays where it is; who may write in it may invite to it. */
  function manejadores(recap: FilaDeRecap): ManejadoresDeItem {
    const isOwn = !recap.shared && mayWrite;
    const canPatch = isOwn && (!lista || lista.parchear);
    const canLeave = isOwn && (!lista || lista.quitar);
    return {
      abrir: () => openRecapChat(recap.id),
      verEnCalendario: () => gotoCalendarAt(recap),
      ...(canPatch && {
        moverAEntidad: (entidad) => mover.aEntidad(recap, entidad),
        moverACarpeta: () => setInFolders(recap),
      }),
      ...(canLeave && { moverAWorkspace: (target) => mover.aWorkspace(recap, target) }),
      ...((isOwn || recap.shared_permission === 'edit') && { compartir: () => setShared(recap) }),
      ...on,
    };
  }

  function acciones({ ancla, recap }: NonNullable<typeof menu>) {
    const items = recapMenuItems({
      recap,
      seleccionado,
      workspaces: writable,
      workspaceActual: workspace,
      on: manejadores(recap),
      elegirEntidad: (pedido) => elegir({ ...pedido, ancla, titulo: recap.name }),
    });
    if (!soloMover) return [...items, ...otras];
    const moves = items.find((item) => item?.key === 'mover');
    return moves?.submenu ?? [moves];
  }

  return (
    <>
      {menu && (
        <MenuDeOpciones
          forma="lista"
          ancla={menu.ancla}
          etiqueta={traducir('Opciones del recap')}
          acciones={acciones(menu)}
          onCerrar={onCerrar}
        />
      )}
      {elemento}
      {inFolders && (
        <MoveItemDialog
          item={{ ...inFolders, type: 'recap' }}
          documents={documents}
          onClose={() => setInFolders(null)}
          onMover={(folderId) => {
            setInFolders(null);
            void mover.aCarpeta(inFolders, folderId);
          }}
        />
      )}
      {shared && (
        <ShareRecapModal
          isOpen
          meetingId={shared.id}
          meetingName={shared.name || traducir('Sin título')}
          canPublish={!shared.shared_permission}
          lugar={shared}
          onClose={() => setShared(null)}
        />
      )}
    </>
  );
}
