import { useQueryClient } from '@tanstack/react-query';
import type { LooseEntry } from '../actionItems';
import { showInReading } from '../backend/lists';
import { useAuth } from '../backend/session';
import { panelDeProyectos } from '../items/move/panelDeProyectos';
import { useDestinosDeProyecto } from '../items/move/useDestinosDeProyecto';
import { useMoverAProyecto } from '../items/move/useMoverAProyecto';
import { usePreguntarMoverOSumar } from '../items/move/usePreguntarMoverOSumar';
import type { EntradaDelPanel, PanelDeProyectos } from '../records/projectPanel';
import type { Ancla } from '../ui/kit';

/** Files what is loose under a project; it leaves the loose ones at once. */
export function useMoveInto(workspaceId: string) {
  const client = useQueryClient();
  const { getToken } = useAuth();
  const move = useMoverAProyecto();
  const { destinos } = useDestinosDeProyecto(workspaceId);
  const { pedir, elemento } = usePreguntarMoverOSumar(move);
  async function moveInto({ tipo, item }: LooseEntry, entry: EntradaDelPanel, at: Ancla) {
    const destino = destinos.find(
      ({ id, tipo: kind }) =>
        String(id) === String(entry.id) && (kind === 'workstream') === Boolean(entry.frente),
    );
    if (!destino) return;
    const { queryKey } = panelDeProyectos(workspaceId, getToken);
    const stays = ({ id }: { id: number | string }) => String(id) !== String(item.id);
    void showInReading<PanelDeProyectos>(client, queryKey, (panel) => {
      const { huerfanas = [], propuestas = [] } = panel ?? {};
      return tipo === 'tarea'
        ? { ...panel, huerfanas: huerfanas.filter(stays) }
        : { ...panel, propuestas: propuestas.filter(stays) };
    });
    await pedir({ ...item, tipo, actuales: [] }, destino, at);
    void client.invalidateQueries({ queryKey });
  }
  return { moveInto, question: elemento };
}
