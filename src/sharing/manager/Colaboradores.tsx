import { UserMinus } from 'lucide-react';
import {
  compartirConEmail,
  compartirConTeam,
  listarConColaboradores,
  quitarDeTeam,
  revocarAcceso,
} from '../../backend/calls/sharing';
import { useAuth } from '../../backend/session';
import { sendWindowEvent } from '../../backend/windowEvents';
import { useMayIn } from '../../backend/workspace';
import { entreComillas, traducir } from '../../i18n';
import { InicialRedonda, ofrecerDevolver, PermisoConmutable } from '../../items/share';
import { searchBy } from '../../records/search';
import type { ConColaboradores } from '../../records/sharing';
import { IconButton } from '../../ui/Button';
import { ofrecerDeshacer } from '../../ui/kit';
import { RowName } from '../../ui/rowName';
import { FilaDeGrupo } from '../Grupo';
import { FilaDeRecurso } from '../piezas';
import { Lista, useAccionDeFila, useDelEspacio } from './Lista';
import styles from './SharedModal.module.css';
import type { DeSeccion } from './tipos';

type Compartido = ConColaboradores & { recurso: 'document' | 'meeting' };

const byText = searchBy<Compartido>(({ name, collaborators, teams }) => [
  name,
  ...collaborators.map(({ email }) => email),
  ...teams.map(({ nombre }) => nombre),
]);

/** The documents and recaps of the workspace that others have, with all of them. */
export function Colaboradores({ workspaceId, filtro, setError, cerrar }: DeSeccion) {
  const decides = useMayIn(workspaceId, 'write');
  const consulta = useDelEspacio('colaboradores', workspaceId, listarConColaboradores);
  const { documents = [], meetings = [] } = consulta.data ?? {};
  const items: Compartido[] = [
    ...documents.map((item) => ({ ...item, recurso: 'document' as const })),
    ...meetings.map((item) => ({ ...item, recurso: 'meeting' as const })),
  ];
  const shown = items.filter(byText(filtro));
  return (
    <Lista
      consulta={consulta}
      filtro={filtro}
      vacio={traducir('No compartiste documentos ni recaps con nadie')}
    >
      {shown.map((item) => (
        <ConSuGente
          key={`${item.recurso}:${item.id}`}
          item={item}
          decides={decides}
          setError={setError}
          cerrar={cerrar}
        />
      ))}
    </Lista>
  );
}

interface ConSuGenteProps extends Pick<DeSeccion, 'setError' | 'cerrar'> {
  /** Also about what colleagues have shared. */
  decides: boolean;
  item: Compartido;
}

function ConSuGente({ item, decides, setError, cerrar }: ConSuGenteProps) {
  const { recurso, id, name, collaborators, teams } = item;
  const { getToken } = useAuth();
  const { ocupado, accion, releer } = useAccionDeFila({ setError });
  const isDocument = recurso === 'document';

  const revocar = (person: (typeof collaborators)[number]) =>
    accion(person.user_id, traducir('No se pudo revocar.'), async () => {
      const { sigue_por_team } = await revocarAcceso(recurso, id, person.user_id, getToken());
      if (sigue_por_team) {
        setError(traducir('Le sacaste el acceso directo, pero lo sigue viendo por un team.'));
      }
      ofrecerDevolver(recurso, person, async (email, options) => {
        await compartirConEmail(recurso, id, email, options, getToken());
        await releer();
      });
    });
  const sacarDelTeam = ({ team_id, nombre, ...share }: (typeof teams)[number]) =>
    accion(team_id, traducir('No se pudo revocar.'), async () => {
      await quitarDeTeam(team_id, recurso, id, getToken());
      if (!share.es_mio) return;
      ofrecerDeshacer({
        message: `${traducir('Ya no está compartido con')} ${entreComillas(nombre)}`,
        onUndo: async () => {
          const tree = isDocument ? { incluirArbol: share.include_tree } : {};
          const options = { permiso: share.permission, ...tree };
          await compartirConTeam(team_id, recurso, id, options, getToken());
          await releer();
        },
      });
    });

  return (
    <FilaDeGrupo>
      <FilaDeRecurso recurso={recurso} nombre={name} />
      <div className={styles.people}>
        {collaborators.map((person) => (
          <div key={person.user_id} className={styles.person}>
            <InicialRedonda texto={person.email} size={22} />
            <span>{person.email || person.user_id}</span>
            <PermisoConmutable permission={person.permission} />
            {(decides || person.es_mio) && (
              <RowName value={person.email || person.user_id}>
                <IconButton
                  label={traducir('Revocar acceso')}
                  size="sm"
                  disabled={ocupado === person.user_id}
                  onClick={() => revocar(person)}
                >
                  <UserMinus size={14} />
                </IconButton>
              </RowName>
            )}
          </div>
        ))}
        {teams.map((team) => (
          <div key={team.team_id} className={styles.person}>
            <InicialRedonda texto={team.nombre} size={22} cuadrada />
            <button
              type="button"
              disabled={!team.es_mio}
              title={
                team.es_mio
                  ? traducir('Ver el team')
                  : traducir('Es el team de otra persona del espacio')
              }
              onClick={() => {
                cerrar();
                sendWindowEvent('qv:abrir-teams', { teamId: team.team_id });
              }}
            >
              {traducir('Team')} {entreComillas(team.nombre)}
            </button>
            <PermisoConmutable permission={team.permission} />
            {(decides || team.es_mio) && (
              <IconButton
                label={traducir('Dejar de compartir con el team')}
                size="sm"
                disabled={ocupado === team.team_id}
                onClick={() => sacarDelTeam(team)}
              >
                <UserMinus size={14} />
              </IconButton>
            )}
          </div>
        ))}
      </div>
    </FilaDeGrupo>
  );
}
