import { useQueryClient } from '@tanstack/react-query';
import type { LooseEntry } from '../actionItems';
import { showInReading } from '../backend/lists';
import { useAuth } from '../backend/session';
import { traducir } from '../i18n';
import { panelDeProyectos } from '../items/move/panelDeProyectos';
import type { DestinoDeMover } from '../items/move/rules';
import { useDestinosDeProyecto } from '../items/move/useDestinosDeProyecto';
import { useMoverAProyecto } from '../items/move/useMoverAProyecto';
import { usePreguntarMoverOSumar } from '../items/move/usePreguntarMoverOSumar';
import type { EntradaDelPanel, PanelLeido } from '../records/projectPanel';
import { type Ancla, avisar } from '../ui/kit';

/** Files what is loose under a project; it leaves the loose ones at once. */
export function useMoveInto(workspaceId: string) {
  const client = useQueryClient();
  const { getToken } = useAuth();
  const move = useMoverAProyecto();
  const { destinos } = useDestinosDeProyecto(workspaceId);
  const { pedir, elemento } = usePreguntarMoverOSumar(move);
  async function moveInto({ tipo, item }: LooseEntry, entry: EntradaDelPanel, at: Ancla) {
    const known = destinos.find(({ id }) => String(id) === String(entry.id));
    const destino = known ?? (entry.frente ? null : projectOf(entry));
    if (!destino) {
      avisar(traducir('Esa watchlist no sigue ningún proyecto al que moverlo.'));
      return;
    }
    const { queryKey } = panelDeProyectos(workspaceId, getToken);
    const stays = ({ id }: { id: number | string }) => String(id) !== String(item.id);
    const list = tipo === 'tarea' ? 'huerfanas' : 'propuestas';
    void showInReading<PanelLeido>(client, queryKey, (read) => {
      if (!read) return read;
      const { panel } = read;
      return { ...read, panel: { ...panel, [list]: panel[list]?.filter(stays) } };
    });
    await pedir({ ...item, tipo, actuales: [] }, destino, at);
    void client.invalidateQueries({ queryKey });
  }
  return { moveInto, question: elemento };
}

/** A project that is all that a watchlist follows isn't listed beside that. */
function projectOf({ id, nombre = '' }: EntradaDelPanel): DestinoDeMover {
  return { clave: `p:${id}`, tipo: 'proyecto', id, nombre, proyectos: [{ id, nombre }] };
}
