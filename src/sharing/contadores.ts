import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useEffect, useMemo, useState } from 'react';
import { eventBus } from '../backend/events';
import { useWindowEvents } from '../backend/useWindowEvents';
import type { CompartidoConmigo, InvitacionPendiente } from '../records/sharing';
import { useIsPageOpen } from '../ui/useIsPageOpen';
import { COMPARTIDOS, useLectura } from './listas';
import { nuevosDesde, vistoCompartidos } from './seen';

export interface ContadoresCompartidos {
  /** Boards and people that wait to be accepted. */
  porAceptar: number;
  /** The keys of what was shared since the person last looked. */
  nuevos: ReadonlySet<string>;
  /** Either of the two. */
  hayPunto: boolean;
}

const MINUTO = 60_000;

/**
 * The boards and people of atlases that wait for the user's yes. Documents and recaps ask nobody: they
 * are found among what one received.
 */
export function useInvitaciones(activo = true): InvitacionPendiente['para_vos'] {
  const isPageOpen = useIsPageOpen();
  const client = useQueryClient();
  useEffect(() => {
    if (!activo) return;
    return eventBus.on(
      'notifications:changed',
      () => void client.invalidateQueries({ queryKey: COMPARTIDOS }),
    );
  }, [activo, client]);
  const { data } = useQuery({
    ...useLectura('pendientes'),
    enabled: activo && isPageOpen,
    staleTime: MINUTO,
    refetchInterval: 1.5 * MINUTO,
    refetchOnWindowFocus: 'always',
    select: porResponder,
  });
  return data ?? NINGUNA;
}

const NINGUNA: InvitacionPendiente['para_vos'] = [];

const porResponder = ({ para_vos }: InvitacionPendiente) =>
  para_vos.filter(({ recurso }) => recurso === 'board' || recurso === 'atlas');

/** Documents and recaps, with the keys under which they are new. */
export const conClave = (received: readonly CompartidoConmigo[]) =>
  received
    .filter(({ recurso }) => recurso !== 'board')
    .map((item) => ({
      ...item,
      clave: `${item.recurso === 'meeting' ? 'recap' : 'doc'}:${item.recurso_id}`,
    }));

export function useContadoresCompartidos({ activo = true } = {}): ContadoresCompartidos {
  const porAceptar = useInvitaciones(activo).length;
  const isPageOpen = useIsPageOpen();
  const { data } = useQuery({
    ...useLectura('conmigo'),
    enabled: activo && isPageOpen,
    staleTime: 5 * MINUTO,
    refetchOnWindowFocus: 'always',
    select: conClave,
  });
  const [seen, setSeen] = useState(vistoCompartidos);
  useWindowEvents({ 'qv:compartidos-visto': () => setSeen(vistoCompartidos()) });
  const nuevos = useMemo(() => nuevosDesde(data, seen), [data, seen]);
  return { porAceptar, nuevos, hayPunto: porAceptar > 0 || nuevos.size > 0 };
}
