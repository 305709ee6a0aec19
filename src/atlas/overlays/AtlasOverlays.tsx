import { seenByOthers } from '../../entities/rename/AccountsOfBoth';
import { traducir } from '../../i18n';
import { ConfirmarAccionModal, TrashDialog } from '../../ui/kit';
import { type AtlasOverlay, useAtlasActions, useAtlasHost } from '../contexts';
import { AtlasHistorialModal } from '../history/dialog/AtlasHistorialModal';
import { NewTagDialog } from './NewTagDialog';
import { OrdenarAtlasDialog } from './OrdenarAtlasDialog';

/** The one thing that lies over the section. */
export function AtlasOverlays({ overlay }: { overlay: AtlasOverlay | null }) {
  const { workspaceId, canWrite } = useAtlasHost();
  const { show, onDelete } = useAtlasActions();
  const close = () => show(null);
  switch (overlay?.what) {
    case 'create':
      return <NewTagDialog onClose={close} />;
    case 'delete':
      return (
        <ConfirmarAccionModal
          isOpen
          title={traducir('Eliminar etiqueta')}
          message={traducir('Va a la papelera del Atlas: desde ahí se puede restaurar.')}
          itemName={overlay.entity.canonical_name}
          onConfirm={async () => {
            await onDelete(overlay.entity);
            close();
          }}
          onCancel={close}
        />
      );
    case 'order':
      return <OrdenarAtlasDialog onClose={close} />;
    case 'history':
      return <AtlasHistorialModal onClose={close} />;
    case 'trash':
      return (
        <TrashDialog
          isOpen
          modo="entidades"
          mayWrite={canWrite}
          quienesVen={({ account, guests }) => seenByOthers({ sees: account, guests })}
          workspaceId={workspaceId}
          onClose={close}
        />
      );
    default:
      return null;
  }
}
