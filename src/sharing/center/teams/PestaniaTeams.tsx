import { Plus } from 'lucide-react';
import { traducir } from '../../../i18n';
import type { Team } from '../../../records/sharing';
import { Button } from '../../../ui/Button';
import { usePaginaDeLista } from '../../lists';
import { cuenta, MostrarMas, Renglon } from '../../piezas';
import styles from '../Centro.module.css';
import { EstadoVacioDelCentro } from '../EstadoVacioDelCentro';
import { Paneles } from '../Paneles';
import type { Centro } from '../tipos';
import { EditorDeTeam } from './EditorDeTeam';
import { useTeams } from './useTeams';

/** The user's teams and those of others that the user is in; at the right, the one that is open. */
export function PestaniaTeams({ centro }: { centro: Centro }) {
  const { teams, id, lista, detalle, creando, crear, eliminar, salir } = useTeams(centro);
  const mios = usePaginaDeLista(teams.mios, '');
  const ajenos = usePaginaDeLista(teams.soy_miembro, '');
  const renglon = (bajada: (team: Team) => string) => (team: Team) => (
    <Renglon
      key={team.id}
      titulo={team.nombre}
      bajada={bajada(team)}
      inicial={team.nombre}
      cuadrada
      elegido={team.id === id}
      onClick={() => centro.elegir({ team: team.id })}
    />
  );
  const [abierto] = detalle.rows;
  const isRead = !lista.isPending && !lista.isError;
  const fallo = lista.error
    ? { error: lista.error, texto: traducir('No se pudieron cargar los teams.') }
    : { error: detalle.error, texto: traducir('No se pudo abrir el team.') };

  return (
    <Paneles
      centro={centro}
      cargando={lista.isPending || (detalle.isPending && detalle.isFetching)}
      fallo={fallo}
      lista={
        <>
          <h3>{traducir('Tus teams')}</h3>
          {isRead && teams.mios.length === 0 && <p>{traducir('Todavía no armaste ninguno.')}</p>}
          {mios.visibles.map(renglon(loQueTiene))}
          <MostrarMas pagina={mios} />
          {teams.soy_miembro.length > 0 && <h3>{traducir('Donde estás')}</h3>}
          {ajenos.visibles.map(
            renglon(({ de }) => `${traducir('de')} ${de || traducir('otra persona')}`),
          )}
          <MostrarMas pagina={ajenos} />
          <div className={styles.foot}>
            <Button busy={creando} icon={<Plus size={15} />} onClick={crear}>
              {traducir('Nuevo team')}
            </Button>
          </div>
        </>
      }
    >
      {abierto ? (
        <EditorDeTeam
          key={abierto.team.id}
          detalle={abierto}
          miPermiso={teams.soy_miembro.find((team) => team.id === id)?.mi_permiso ?? 'edit'}
          centro={centro}
          onEliminar={eliminar}
          onSalir={salir}
        />
      ) : (
        <EstadoVacioDelCentro
          titulo={traducir('Compartí con un grupo, no de a una persona')}
          texto={traducir(
            'Un team junta a varias personas. Lo que compartas con el team —un documento con todo su árbol, un recap, un tablero— lo ven todos, y cuando sumás a alguien le llega lo que el team ya tenía. Sacarlo del team le saca todo eso de una vez.',
          )}
          accion={{ label: traducir('Crear un team'), onClick: crear }}
        />
      )}
    </Paneles>
  );
}

const loQueTiene = ({ miembros, compartidos }: Team) =>
  [
    cuenta(miembros, traducir('1 persona'), traducir('personas')),
    cuenta(compartidos, traducir('1 compartido'), traducir('compartidos')),
  ].join(' · ');
