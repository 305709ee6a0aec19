import { Users } from 'lucide-react';
import { traducir } from '../../i18n';
import type { Tablero } from '../../records/board';
import { MarcoDeModal } from '../../ui/kit';
import { CompartirTableroPanel } from './CompartirTableroPanel';

interface CompartirTableroModalProps {
  isOpen: boolean;
  onClose: () => void;
  tablero: Tablero | null;
  workspaceId: string;
}

/** Lets others see the tasks of a board, and only those, in a workspace of their own. */
export function CompartirTableroModal({
  isOpen,
  onClose,
  tablero,
  workspaceId,
}: CompartirTableroModalProps) {
  if (!isOpen || !tablero) return null;
  return (
    <MarcoDeModal
      ancho="lg"
      Icono={Users}
      titulo={traducir('Compartir tablero')}
      bajada={tablero.nombre}
      onCerrar={onClose}
      pie={{}}
    >
      <CompartirTableroPanel
        key={`${workspaceId}:${tablero.id}`}
        tablero={tablero}
        workspaceId={workspaceId}
        alAbrirTeams={onClose}
      />
    </MarcoDeModal>
  );
}
