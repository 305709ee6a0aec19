import { useQueryClient } from '@tanstack/react-query';
import { abrirTeam, crearTeam, eliminarTeam, salirDelTeam } from '../../../backend/calls/sharing';
import { type List, rowsKey, useRows } from '../../../backend/lists';
import { useAuth } from '../../../backend/session';
import { traducir } from '../../../i18n';
import { MIOS, TEAMS } from '../../../items/share';
import type { DetalleDeTeam, ListaDeTeams, Team } from '../../../records/sharing';
import { useAccionEnCurso } from '../../useAccionEnCurso';
import type { Centro } from '../tipos';

const NINGUNO: ListaDeTeams = { mios: [], soy_miembro: [] };

/** One team with its people and what they have, as the only row of its list. */
export const TEAM: List<DetalleDeTeam> = {
  name: 'team',
  read: async (id, token) => [await abrirTeam(id, token)],
  isUntold: true,
};

/** The user's teams, those that they are in, and the one that is open. */
export function useTeams({ eleccion, elegir, setAviso }: Centro) {
  const { getToken } = useAuth();
  const client = useQueryClient();
  const { ocupado, correr } = useAccionEnCurso(setAviso);
  const lista = useRows(TEAMS, MIOS);
  const teams = lista.rows[0] ?? NINGUNO;
  const id = eleccion.team ?? teams.mios[0]?.id ?? teams.soy_miembro[0]?.id ?? null;
  const detalle = useRows(TEAM, id);

  /** Once it is gone for the user, whoever is first comes next. */
  async function dejar({ id: gone }: Pick<Team, 'id'>, save: () => Promise<unknown>) {
    const without = (all: Team[]) => all.filter((team) => team.id !== gone);
    await lista.change({
      save,
      settle: (rows) =>
        rows.map(({ mios, soy_miembro }) => ({
          mios: without(mios),
          soy_miembro: without(soy_miembro),
        })),
    });
    elegir({ team: null });
    client.removeQueries({ queryKey: rowsKey(TEAM, gone) });
  }

  return {
    teams,
    id,
    lista,
    detalle,
    creando: ocupado === 'crear',
    crear: () =>
      correr('crear', async () => {
        const { team } = await lista.change({
          save: () => crearTeam(NOMBRE_NUEVO, '', getToken()),
          settle: (rows, made) =>
            rows.map(({ mios, ...others }) => ({ ...others, mios: [...mios, made.team] })),
        });
        elegir({ team: team.id });
      }),
    eliminar: (team: Pick<Team, 'id'>) => dejar(team, () => eliminarTeam(team.id, getToken())),
    salir: (team: Pick<Team, 'id'>) => dejar(team, () => salirDelTeam(team.id, getToken())),
  };
}

/** What a team is called until somebody names it. */
export const NOMBRE_NUEVO = traducir('Team nuevo');
