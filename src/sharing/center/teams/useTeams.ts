import { useQuery, useQueryClient } from '@tanstack/react-query';
import {
  abrirTeam,
  crearTeam,
  eliminarTeam,
  listarTeams,
  salirDelTeam,
} from '../../../backend/calls/sharing';
import { useAuth } from '../../../backend/session';
import { traducir } from '../../../i18n';
import { CLAVE_DE_TEAMS } from '../../../items/share';
import type { ListaDeTeams, Team } from '../../../records/sharing';
import { useAccionEnCurso } from '../../useAccionEnCurso';
import type { Centro } from '../tipos';

const NINGUNO: ListaDeTeams = { mios: [], soy_miembro: [] };

export const claveDeTeam = (id: string | null) => ['team', id];

/** The user's teams, those that they are in, and the one that is open. */
export function useTeams({ eleccion, elegir, setAviso }: Centro) {
  const { getToken } = useAuth();
  const client = useQueryClient();
  const { ocupado, correr } = useAccionEnCurso(setAviso);
  const lista = useQuery({
    queryKey: CLAVE_DE_TEAMS,
    queryFn: () => listarTeams(getToken()),
    staleTime: 0,
  });
  const teams = lista.data ?? NINGUNO;
  const id = eleccion.team ?? teams.mios[0]?.id ?? teams.soy_miembro[0]?.id ?? null;
  const detalle = useQuery({
    queryKey: claveDeTeam(id),
    queryFn: () => abrirTeam(id ?? '', getToken()),
    enabled: id !== null,
    staleTime: 0,
  });

  const cambiarLista = (next: (teams: ListaDeTeams) => ListaDeTeams) =>
    client.setQueryData<ListaDeTeams>(CLAVE_DE_TEAMS, (before = NINGUNO) => next(before));
  /** It is gone for the user: whoever is first comes next. */
  function olvidar({ id: gone }: Pick<Team, 'id'>) {
    const without = (all: Team[]) => all.filter((team) => team.id !== gone);
    cambiarLista(({ mios, soy_miembro }) => ({
      mios: without(mios),
      soy_miembro: without(soy_miembro),
    }));
    elegir({ team: null });
    client.removeQueries({ queryKey: claveDeTeam(gone) });
  }

  return {
    teams,
    id,
    lista,
    detalle,
    creando: ocupado === 'crear',
    crear: () =>
      correr('crear', async () => {
        const { team } = await crearTeam(NOMBRE_NUEVO, '', getToken());
        cambiarLista(({ mios, ...others }) => ({ ...others, mios: [...mios, team] }));
        elegir({ team: team.id });
      }),
    async eliminar(team: Pick<Team, 'id'>) {
      await eliminarTeam(team.id, getToken());
      olvidar(team);
    },
    async salir(team: Pick<Team, 'id'>) {
      await salirDelTeam(team.id, getToken());
      olvidar(team);
    },
  };
}

/** What a team is called until somebody names it. */
export const NOMBRE_NUEVO = traducir('Team nuevo');
