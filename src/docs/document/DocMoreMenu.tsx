import { CopyPlus, Ellipsis, FolderInput, History, Trash2 } from 'lucide-react';
import { type MouseEvent, useState } from 'react';
import { useWorkspace } from '../../backend/workspace';
import { traducir } from '../../i18n';
import type { Document } from '../../records/document';
import { puede } from '../../records/roles';
import { IconButton } from '../../ui/Button';
import { type Ancla, MenuDeOpciones } from '../../ui/kit';
import { useDocsActions, useDocsHost } from '../contexts';
import { RevertVersionModal } from '../versions/RevertVersionModal';
import { SavedVersionsMenu } from '../versions/SavedVersionsMenu';
import type { SavedVersion } from '../versions/savedVersions';

interface DocMoreMenuProps {
  document: Document;
  canEdit: boolean;
  /** The person looks at an earlier text. What it answers puts that in the place of the present one. */
  onRevert: (version: SavedVersion) => () => Promise<void>;
}

type Opened =
  | { what: 'menu' | 'versions'; ancla: Ancla }
  | { what: 'revert'; version: SavedVersion; revert: () => Promise<void> };

/** What else can be done with the open document. */
export function DocMoreMenu({ document, canEdit, onRevert }: DocMoreMenuProps) {
  const { canWrite, workspaceId } = useDocsHost();
  const { userWorkspaces } = useWorkspace();
  const { duplicate, moveToWorkspace, show } = useDocsActions();
  const [opened, setOpened] = useState<Opened | null>(null);
  const { shared = false } = document;
  // Readers accept there what others share with them.
  const others = userWorkspaces.filter(
    ({ id, role }) => id !== workspaceId && (shared || puede(role, 'write')),
  );
  const close = () => setOpened(null);
  const open = ({ currentTarget }: MouseEvent) =>
    setOpened({ what: 'menu', ancla: currentTarget.getBoundingClientRect() });

  const acciones = (ancla: Ancla) => [
    canWrite && {
      label: traducir('Duplicar'),
      Icono: CopyPlus,
      onClick: () => void duplicate(document),
    },
    (shared ? document.is_shared_root : canWrite) &&
      others.length > 0 && {
        label: shared ? traducir('Aceptar en workspace') : traducir('Mover a workspace'),
        Icono: FolderInput,
        submenu: others.map(({ id, name }) => ({
          key: id,
          label: name || 'Workspace',
          onClick: () => void moveToWorkspace(document, id),
        })),
      },
    canEdit && {
      label: traducir('Historial de versiones'),
      Icono: History,
      mantenerAbierto: true,
      onClick: () => setOpened({ what: 'versions', ancla }),
    },
    canWrite &&
      !shared && {
        label: traducir('Eliminar'),
        Icono: Trash2,
        grupo: 'borrar',
        peligro: true,
        onClick: () => show({ what: 'remove', items: [{ ...document, type: 'document' }] }),
      },
  ];
  if (!canWrite && !canEdit) return null;
  return (
    <>
      <IconButton
        label={traducir('Más acciones')}
        size="sm"
        aria-haspopup="menu"
        aria-expanded={opened !== null}
        onClick={open}
      >
        <Ellipsis size={15} />
      </IconButton>
      {opened?.what === 'menu' && (
        <MenuDeOpciones
          forma="lista"
          ancla={opened.ancla}
          etiqueta={traducir('Más acciones')}
          acciones={acciones(opened.ancla)}
          onCerrar={close}
        />
      )}
      {opened?.what === 'versions' && (
        <SavedVersionsMenu
          documentId={document.id}
          ancla={opened.ancla}
          onClose={close}
          onChoose={(version) => setOpened({ what: 'revert', version, revert: onRevert(version) })}
        />
      )}
      {opened?.what === 'revert' && (
        <RevertVersionModal
          version={opened.version}
          onClose={close}
          onConfirm={async () => {
            await opened.revert();
            close();
          }}
        />
      )}
    </>
  );
}
