import { useEffect, useEffectEvent } from 'react';
import { sendLeftRequests } from '../../backend/leftRequests';
import { useWindowEvents } from '../../backend/useWindowEvents';
import { tellAllChanged } from '../../backend/workspace/changeFeed';
import { traducir } from '../../i18n';
import { mostrarError } from '../../ui/kit';

/** What was changed without a connection, on a page that is gone, is saved by this one. */
export function useCambiosPendientes(workspaceId: string | null): void {
  const show = useEffectEvent(({ left, lost }: { left: number; lost: number }) => {
    if (left > 0 && workspaceId) tellAllChanged(workspaceId);
    if (lost > 0) {
      mostrarError(
        traducir('Algo que cambiaste sin conexión no se pudo guardar. Revisá si falta.'),
      );
    }
  });
  const send = useEffectEvent(() => void sendLeftRequests().then(show));
  // A page that was open all the while is the next one, too.
  useWindowEvents({ 'qv:servidor-de-vuelta': send });
  useEffect(() => {
    const onOnline = () => send();
    send();
    window.addEventListener('online', onOnline);
    return () => window.removeEventListener('online', onOnline);
  }, []);
}
