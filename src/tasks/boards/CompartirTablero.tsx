import { CompartirTableroModal } from '../../items/share';
import type { Tablero } from '../../records/board';
import { useTasksBoards, useTasksHost } from '../screen/contexts';

interface CompartirTableroProps {
  tablero: Tablero | null;
  onCerrar: () => void;
}

/** Gives an own board to others. Whoever is there too shows on the screen from then on. */
export function CompartirTablero({ tablero, onCerrar }: CompartirTableroProps) {
  const { workspaceId } = useTasksHost();
  const { releerCompartidos } = useTasksBoards();
  return (
    <CompartirTableroModal
      isOpen={tablero !== null}
      tablero={tablero}
      workspaceId={workspaceId}
      onClose={() => {
        releerCompartidos();
        onCerrar();
      }}
    />
  );
}
