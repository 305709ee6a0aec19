import { useState } from 'react';
import { useWorkspacesWhere } from '../../backend/workspace';
import { traducir } from '../../i18n';
import { kindOfClip } from '../../items/clip/kinds';
import { MoveItemDialog } from '../../items/folder';
import { documentMenuItems } from '../../items/menu/itemMenus';
import { useElegirDestino } from '../../items/move/useElegirDestino';
import { clipDisplayTitle, type WebClip } from '../../records/clip';
import type { Document } from '../../records/document';
import { type Ancla, MenuDeOpciones } from '../../ui/kit';
import type { ClipChanges } from '../useClipChanges';

interface ClipMenuProps {
  /** The menu shows while this is set. What it opened stays until it is closed itself. */
  menu: { ancla: Ancla; clip: WebClip } | null;
  workspaceId: string;
  documents: readonly Document[];
  canWrite: boolean;
  changes: ClipChanges;
  onAbrir: (id: number) => void;
  onEliminar: (clip: WebClip) => void;
  /** It goes to another workspace. */
  onIrse: (id: number) => void;
  onCerrar: () => void;
}

export function ClipMenu({
  menu,
  workspaceId,
  documents,
  canWrite,
  changes,
  ...on
}: ClipMenuProps) {
  const writable = useWorkspacesWhere('write');
  const { abrir: elegir, elemento } = useElegirDestino(workspaceId);
  const [inFolders, setInFolders] = useState<WebClip | null>(null);

  const acciones = ({ ancla, clip }: NonNullable<typeof menu>) =>
    documentMenuItems({
      workspaces: writable,
      workspaceActual: workspaceId,
      yaEn: clip.entities?.map(({ id }) => id) ?? [],
      elegirEntidad: (pedido) => elegir({ ...pedido, ancla, titulo: clipDisplayTitle(clip) }),
      on: {
        abrir: () => on.onAbrir(clip.id),
        ...(canWrite && {
          moverAEntidad: (entidad) => changes.moveToEntity(clip, entidad),
          moverACarpeta: () => setInFolders(clip),
          ...(kindOfClip(clip).canChangeWorkspace && {
            moverAWorkspace(target) {
              on.onIrse(clip.id);
              return changes.moveToWorkspace(clip, target);
            },
          }),
          eliminar: () => on.onEliminar(clip),
        }),
      },
    });
  return (
    <>
      {menu && (
        <MenuDeOpciones
          forma="lista"
          ancla={menu.ancla}
          etiqueta={traducir('Opciones del clip')}
          acciones={acciones(menu)}
          onCerrar={on.onCerrar}
        />
      )}
      {elemento}
      {inFolders && (
        <MoveItemDialog
          item={{ ...inFolders, name: clipDisplayTitle(inFolders), type: 'clip' }}
          documents={documents}
          onClose={() => setInFolders(null)}
          onMover={(folder) => {
            setInFolders(null);
            void changes.moverClipACarpeta(inFolders.id, folder === null ? null : Number(folder));
          }}
        />
      )}
    </>
  );
}
