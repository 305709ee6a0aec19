import { CalendarDays, Download, FolderInput, Share2 } from 'lucide-react';
import { useState } from 'react';
import { moveMeetingToWorkspace } from '../../../backend/calls/recaps';
import { useAuth } from '../../../backend/session';
import { sendWindowEvent } from '../../../backend/windowEvents';
import { traducir } from '../../../i18n';
import { useChangeItem } from '../../../items/changes';
import { type ExportMenuProps, useExportActions } from '../../../items/export';
import { gotoCalendarAt } from '../../../items/goTo';
import { itemEliminar, RecapMenu } from '../../../items/menu';
import { ShareRecapModal } from '../../../items/share';
import { timeOfRecap } from '../../../records/meeting';
import { type Ancla, MenuDeOpciones } from '../../../ui/kit';
import { useOpenRecap } from '../context';

interface RecapOptionsProps extends Pick<ExportMenuProps, 'htmlContent' | 'getContainer'> {
  /** Where the menu stands; null while it is closed. */
  ancla: Ancla | null;
  onClose: () => void;
  onBack?: () => void;
  onDelete?: (id: number) => void;
}

/** What can be done with the recap as a whole. */
export function RecapOptions({ ancla, onClose, onBack, onDelete, ...text }: RecapOptionsProps) {
  const { recap, isOwn, canEdit, workspaceId, update } = useOpenRecap();
  const [moving, setMoving] = useState<Ancla | null>(null);
  const [isSharing, setSharing] = useState(false);
  const moveToWorkspace = useMoveToWorkspace(onBack);
  const title = recap.name || 'resumen';
  const { acciones: descargas } = useExportActions({ ...text, title, isRecap: true });
  const ts = timeOfRecap(recap);

  return (
    <>
      <MenuDeOpciones
        forma="lista"
        ancla={ancla}
        etiqueta={traducir('Opciones')}
        onCerrar={onClose}
        acciones={[
          { label: traducir('Descargar'), Icono: Download, submenu: descargas },
          ts > 0 && {
            label: traducir('Ver en el calendario'),
            Icono: CalendarDays,
            onClick: () => gotoCalendarAt(recap),
          },
          isOwn && {
            label: traducir('Mover a…'),
            Icono: FolderInput,
            onClick: () => setMoving(ancla),
          },
          (isOwn || canEdit) && {
            label: isOwn ? traducir('Compartir') : traducir('Invitar a otros'),
            Icono: Share2,
            onClick: () => setSharing(true),
          },
          isOwn && onDelete && itemEliminar({ alEliminar: () => onDelete(recap.id) }),
        ]}
      />
      <RecapMenu
        soloMover
        menu={moving && { ancla: moving, recap }}
        workspaceId={workspaceId}
        onCerrar={() => setMoving(null)}
        on={{ moverAWorkspace: ({ id }) => moveToWorkspace(id) }}
        lista={{ parchear: (_, { guardando: __, ...patch }) => update(patch) }}
      />
      <ShareRecapModal
        isOpen={isSharing}
        meetingId={recap.id}
        meetingName={recap.name || traducir('Sin título')}
        canPublish={isOwn}
        lugar={recap}
        onClose={() => setSharing(false)}
      />
    </>
  );
}

function useMoveToWorkspace(onBack: (() => void) | undefined) {
  const { recap, workspaceId } = useOpenRecap();
  const { getToken } = useAuth();
  const { changeItem } = useChangeItem(workspaceId);
  return (to: string) => {
    if (!to || to === workspaceId) return;
    sendWindowEvent('qv:meeting-moved', { id: recap.id, to });
    onBack?.();
    const save = () => moveMeetingToWorkspace(recap.id, to, getToken());
    const error = traducir('No se pudo mover el recap.');
    return changeItem({ type: 'recap', id: recap.id }, { gone: true, save }, error);
  };
}
