import { LogOut, X } from 'lucide-react';
import { listarTablerosPromovidos } from '../../backend/calls/boards';
import { compartirConEmail, dejarDeTener, revocarAcceso } from '../../backend/calls/sharing';
import { useAuth } from '../../backend/session';
import { entreComillas, traducir } from '../../i18n';
import { ofrecerDevolver, PermisoConmutable } from '../../items/share';
import type { TableroPromovido } from '../../records/sharing';
import { Button } from '../../ui/Button';
import { FilaDeGrupo } from '../Grupo';
import { useListado } from '../listas';
import { FilaDeRecurso, porElTeam } from '../piezas';
import { Lista, useAccionDeFila, useDelEspacio } from './Lista';
import type { DeSeccion } from './tipos';

/** The user's boards that others see, and those of others that the user sees. */
export function Tableros({ workspaceId, setError }: DeSeccion) {
  const { getToken } = useAuth();
  const mios = useDelEspacio('tableros', workspaceId, listarTablerosPromovidos);
  const conmigo = useListado('conmigo');
  const { ocupado, accion, releer } = useAccionDeFila({ setError });
  const revocar = (id: string, person: TableroPromovido['gente'][number]) =>
    accion(id + person.user_id, traducir('No se pudo revocar.'), async () => {
      const { sigue_por_team } = await revocarAcceso('board', id, person.user_id, getToken());
      if (sigue_por_team) {
        setError(traducir('Le sacaste el acceso directo, pero lo sigue viendo por un team.'));
      }
      ofrecerDevolver('board', person, async (email, options) => {
        await compartirConEmail('board', id, email, options, getToken());
        await releer();
      });
    });
  const shared = (mios.data ?? []).filter(({ colaboradores }) => colaboradores > 0);
  const received = (conmigo.data ?? []).filter(({ recurso }) => recurso === 'board');
  return (
    <Lista
      consulta={{
        isLoading: mios.isLoading || conmigo.isLoading,
        error: mios.error ?? conmigo.error,
        data: null,
      }}
      filtro=""
      vacio={traducir(
        'Ningún tablero compartido todavía. Se comparte desde Tareas → Administrar tableros.',
      )}
    >
      {[
        ...shared.map(({ board_id: id, nombre, gente, teams }) => {
          const names = [
            ...gente.map(({ email }) => email),
            ...teams.map((team) => `${traducir('el team')} ${entreComillas(team.nombre)}`),
          ];
          return (
            <FilaDeGrupo key={id}>
              <FilaDeRecurso
                recurso="board"
                nombre={nombre}
                detalle={`${traducir('lo comparto con')} ${names.join(', ')}`}
              >
                {gente.map((person) => (
                  <Button
                    key={person.user_id}
                    size="sm"
                    busy={ocupado === id + person.user_id}
                    icon={<X size={12} />}
                    title={`${traducir('Dejar de compartir con')} ${person.email}`}
                    onClick={() => revocar(id, person)}
                  >
                    {person.email.split('@')[0]}
                  </Button>
                ))}
              </FilaDeRecurso>
            </FilaDeGrupo>
          );
        }),
        ...received.map(({ recurso_id, nombre, de, via_teams, permission }) => {
          const id = String(recurso_id);
          const from = de ? `${traducir('de')} ${de}` : traducir('compartido con vos');
          return (
            <FilaDeGrupo key={id} atenuada={ocupado === id}>
              <FilaDeRecurso
                recurso="board"
                nombre={nombre}
                detalle={[from, porElTeam(via_teams)].filter(Boolean).join(' · ')}
              >
                <PermisoConmutable permission={permission} />
                <Button
                  size="sm"
                  busy={ocupado === id}
                  icon={<LogOut size={13} />}
                  title={traducir('Salir de este tablero')}
                  onClick={() =>
                    accion(id, traducir('No se pudo salir del tablero.'), () =>
                      dejarDeTener('board', id, getToken()),
                    )
                  }
                >
                  {traducir('Salir')}
                </Button>
              </FilaDeRecurso>
            </FilaDeGrupo>
          );
        }),
      ]}
    </Lista>
  );
}
