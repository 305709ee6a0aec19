import { useQuery } from '@tanstack/react-query';
import { useEffect, useState } from 'react';
import { useAuth } from '../../backend/session';
import { addDays, isoDay } from '../../records/days';
import { eventosDelDia } from './eventos';
import { estaEnCurso } from './filas';
import { eventosDelWorkspace } from './fuentes';
import { horaDeFecha } from './horas';

const MINUTE = 60_000;
/** How far back a series may have begun whose events still take place. */
const DAYS_BACK = 62;

/** Whether an event of the workspace is under way now. */
export function useReunionAhora(workspaceId: string | null): boolean {
  const { getToken } = useAuth();
  const now = useNow(MINUTE / 2);
  const today = isoDay(now);
  const { data: eventos = [] } = useQuery({
    queryKey: ['ws', workspaceId, 'reunion-ahora', today],
    queryFn: async () => {
      if (!workspaceId) return [];
      const lapso = { desde: addDays(today, -DAYS_BACK), hasta: today };
      const found = await eventosDelWorkspace({ workspaceId, ...lapso, token: getToken() });
      return eventosDelDia(found, today);
    },
    enabled: workspaceId !== null,
    staleTime: 5 * MINUTE,
    refetchInterval: 5 * MINUTE,
    refetchOnWindowFocus: true,
    networkMode: 'always',
  });
  return eventos.some((evento) => estaEnCurso(evento, horaDeFecha(now)));
}

function useNow(every: number): Date {
  const [now, setNow] = useState(() => new Date());
  useEffect(() => {
    const tick = setInterval(() => setNow(new Date()), every);
    return () => clearInterval(tick);
  }, [every]);
  return now;
}
