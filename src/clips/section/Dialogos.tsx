import { useMayIn } from '../../backend/workspace';
import { traducir } from '../../i18n';
import { type ClipFacet, clipDisplayTitle, type WebClip } from '../../records/clip';
import { ConfirmarAccionModal, TrashDialog } from '../../ui/kit';
import { SaveUrlDialog } from '../extension/SaveUrlDialog';
import { WebClipperDialog } from '../extension/WebClipperDialog';
import type { ClipChanges } from '../useClipChanges';

export type Dialogo =
  | { que: 'eliminar'; clip: WebClip }
  | { que: 'eliminarTipo'; facet: ClipFacet }
  | { que: 'guardar' | 'extension' | 'papelera' };

interface DialogosProps {
  dialogo: Dialogo | null;
  workspaceId: string;
  changes: ClipChanges;
  onCerrar: () => void;
  onEliminado: (id: number) => void;
  /** Gets the id of a page that was saved. */
  onGuardado: (id: number) => void;
  onTipoEliminado: (facet: ClipFacet) => void;
}

export function Dialogos({ dialogo, workspaceId, changes, onCerrar, ...on }: DialogosProps) {
  const mayWrite = useMayIn(workspaceId, 'write');
  switch (dialogo?.que) {
    case undefined:
      return null;
    case 'papelera':
      return (
        <TrashDialog isOpen mayWrite={mayWrite} workspaceId={workspaceId} onClose={onCerrar} />
      );
    case 'extension':
      return <WebClipperDialog isOpen workspaceId={workspaceId} onClose={onCerrar} />;
    case 'guardar':
      return (
        <SaveUrlDialog
          isOpen
          onClose={onCerrar}
          onSave={async (page) => {
            const saved = await changes.savePage(page);
            if (saved) on.onGuardado(saved.id);
          }}
        />
      );
    case 'eliminar':
      return (
        <ConfirmarAccionModal
          isOpen
          title={traducir('Eliminar clip')}
          message={traducir('Se moverá a la papelera. Podés restaurarlo después.')}
          itemName={clipDisplayTitle(dialogo.clip)}
          onConfirm={async () => {
            await changes.remove(dialogo.clip.id);
            on.onEliminado(dialogo.clip.id);
            onCerrar();
          }}
          onCancel={onCerrar}
        />
      );
    case 'eliminarTipo':
      return (
        <ConfirmarAccionModal
          isOpen
          title={traducir('Eliminar tipo de clip')}
          message={traducir(
            'Los clips que lo usaban quedan sin clasificar. Esta acción no se puede deshacer.',
          )}
          itemName={dialogo.facet.label}
          onConfirm={async () => {
            await changes.removeType(Number(dialogo.facet.id));
            on.onTipoEliminado(dialogo.facet);
            onCerrar();
          }}
          onCancel={onCerrar}
        />
      );
  }
}
