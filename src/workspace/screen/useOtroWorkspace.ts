import { useEffect, useState } from 'react';
import { getUserWorkspaces } from '../../backend/calls/workspaces';
import { useAuth } from '../../backend/session';
import { useWindowEvents } from '../../backend/useWindowEvents';
import { useWorkspace } from '../../backend/workspace';
import { traducir } from '../../i18n';
import type { WorkspaceRecord } from '../../records/workspace';
import type { Pedido } from '../navigation/deepLink';
import { despachar } from '../navigation/events';

/** Opens things that lie in another workspace: first that one is selected, then the event is sent. */
export function useOtroWorkspace(): void {
  const { userWorkspaces, selectedWorkspaceId, switchWorkspace, addWorkspaceToList } =
    useWorkspace();
  const { getToken } = useAuth();
  const [pedido, setPedido] = useState<Pedido | null>(null);

  useWindowEvents({
    'qv:abrir-en-workspace': (wanted) => {
      if (wanted?.evento) setPedido({ ...wanted });
    },
  });

  // biome-ignore lint/correctness/useExhaustiveDependencies: a new token changes nothing here.
  useEffect(() => {
    if (!pedido) return;
    const { ws, evento, detail } = pedido;
    switch (pasoDelPedido(pedido, userWorkspaces, selectedWorkspaceId)) {
      case 'esperar':
        return;
      case 'elegir':
        return switchWorkspace(ws);
      case 'buscar':
        setPedido(null);
        void find(pedido).then((found) => {
          if (found) {
            addWorkspaceToList(found);
            setPedido((newer) => newer ?? pedido);
          } else if (isOfTasks(pedido)) {
            despachar(evento, detail);
          }
        });
        return;
      case 'despachar':
        setPedido(null);
        despachar(evento, detail);
    }
  }, [pedido, userWorkspaces, selectedWorkspaceId]);

  /** Somebody may have shared it since the list was read. */
  async function find(wanted: Pedido): Promise<WorkspaceRecord | undefined> {
    const { ws, evento } = wanted;
    let refusal = traducir('Ya no tenés acceso a ese espacio');
    try {
      const found = (await getUserWorkspaces(getToken())).find(({ id }) => id === ws);
      if (found) return found;
    } catch {
      refusal = traducir('No pudimos abrir ese espacio. Revisá tu conexión y probá de nuevo.');
    }
    if (evento !== 'qv:ws-del-aviso' && !isOfTasks(wanted)) window.alert(refusal);
    return undefined;
  }
}

/** The tasks of a shared board show in whichever workspace the person has put it. */
const isOfTasks = ({ evento, detail }: Pedido): boolean =>
  evento === 'qv:chat-open-task' ||
  (evento === 'qv:ir-a-seccion' && (detail as { seccion?: unknown })?.seccion === 'tasks');

export function pasoDelPedido(
  { ws }: Pedido,
  workspaces: readonly { id: string }[],
  selected: string | null,
): 'esperar' | 'elegir' | 'buscar' | 'despachar' {
  if (!ws || ws === selected) return 'despachar';
  if (workspaces.length === 0) return 'esperar';
  return workspaces.some(({ id }) => id === ws) ? 'elegir' : 'buscar';
}
