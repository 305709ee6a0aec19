import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useMemo } from 'react';
import { ServerFunctionError } from '../../backend/caller';
import { listarTeams, listarTeamsDeRecurso } from '../../backend/calls/sharing';
import { useAuth } from '../../backend/session';
import { useWindowEvents } from '../../backend/useWindowEvents';
import type { ListaDeTeams, Recurso, RecursoId, TeamDeRecurso } from '../../records/sharing';

/** Under which the user's teams are kept for the whole page. */
export const CLAVE_DE_TEAMS = ['teams'];

const NO_TEAMS: ListaDeTeams = { mios: [], soy_miembro: [] };
const NO_SHARES: readonly TeamDeRecurso[] = [];

/** The teams that have something, and those of the user that could. */
export function useTeamsDeRecurso(recurso: Recurso, id: RecursoId | null) {
  const { getToken } = useAuth();
  const client = useQueryClient();
  const queryKey = useMemo(() => ['teams de', recurso, String(id)], [recurso, id]);
  const teams = useQuery({
    queryKey: CLAVE_DE_TEAMS,
    queryFn: () => listarTeams(getToken()),
    // Shown as they were while they are read anew.
    staleTime: 0,
  });
  const shares = useQuery<readonly TeamDeRecurso[]>({
    queryKey,
    queryFn: () => listarTeamsDeRecurso(recurso, id ?? '', getToken()),
    enabled: id !== null,
    staleTime: Number.POSITIVE_INFINITY,
    gcTime: 0,
    retry: false,
  });
  useWindowEvents({
    'qv:teams-cerrado': () => {
      void client.invalidateQueries({ queryKey: CLAVE_DE_TEAMS });
      void client.invalidateQueries({ queryKey });
    },
  });

  const { error } = shares;
  const compartidos = shares.data ?? NO_SHARES;
  const { mios } = teams.data ?? NO_TEAMS;
  return {
    listo: !teams.isPending,
    /** Whoever only reads something, or got it from others, doesn't give it to teams. */
    permitido: !(error instanceof ServerFunctionError && error.status === 403),
    cargando: shares.isLoading,
    mios,
    /** Those that don't have it yet. */
    ofrecidos: mios.filter((team) => !compartidos.some(({ team_id }) => team_id === team.id)),
    compartidos,
    releer: (now: RecursoId) =>
      client.invalidateQueries({ queryKey: ['teams de', recurso, String(now)] }),
    cambiar: (next: (rows: readonly TeamDeRecurso[]) => readonly TeamDeRecurso[]) =>
      client.setQueryData<readonly TeamDeRecurso[]>(queryKey, (rows = NO_SHARES) => next(rows)),
  };
}
