import { useQueryClient } from '@tanstack/react-query';
import { ServerFunctionError } from '../../backend/caller';
import { listarTeams, listarTeamsDeRecurso } from '../../backend/calls/sharing';
import { changeRows, type List, type RowsChange, rowsKey, useRows } from '../../backend/lists';
import { useWindowEvents } from '../../backend/useWindowEvents';
import type { ListaDeTeams, Recurso, RecursoId, TeamDeRecurso } from '../../records/sharing';

/** Those of the user, as the only row of a list that the whole page shares. */
export const TEAMS: List<ListaDeTeams> = {
  name: 'teams',
  read: async (_, token) => [await listarTeams(token)],
  isUntold: true,
};

/** Whose they are needs no saying. */
export const MIOS = 'mine';

const teamsDe = (recurso: Recurso): List<TeamDeRecurso> => ({
  name: `teams de ${recurso}`,
  read: (id, token) => listarTeamsDeRecurso(recurso, id, token),
  isUntold: true,
});

const TEAMS_DE: Record<Recurso, List<TeamDeRecurso>> = {
  document: teamsDe('document'),
  meeting: teamsDe('meeting'),
  board: teamsDe('board'),
};

/** The teams that have something, and those of the user that could. */
export function useTeamsDeRecurso(recurso: Recurso, id: RecursoId | null) {
  const client = useQueryClient();
  const list = TEAMS_DE[recurso];
  const teams = useRows(TEAMS, MIOS);
  const shares = useRows(list, id === null ? null : String(id));
  useWindowEvents({
    'qv:teams-cerrado': () => {
      void client.invalidateQueries({ queryKey: rowsKey(TEAMS, MIOS) });
      void client.invalidateQueries({ queryKey: rowsKey(list, String(id)) });
    },
  });

  const { error, rows: compartidos } = shares;
  const mios = teams.rows[0]?.mios ?? [];
  return {
    listo: !teams.isPending,
    /** Whoever only reads something, or got it from others, doesn't give it to teams. */
    permitido: !(error instanceof ServerFunctionError && error.status === 403),
    cargando: shares.isPending && shares.isFetching,
    mios,
    /** Those that don't have it yet. */
    ofrecidos: mios.filter((team) => !compartidos.some(({ team_id }) => team_id === team.id)),
    compartidos,
    mostrar: shares.show,
    /** Of a board that has come to the server only now, too. */
    cambiar: <Saved>(wanted: RowsChange<TeamDeRecurso, Saved>, now = id) =>
      changeRows(client, list, String(now), { ...wanted, readsLater: true }),
  };
}
