import { Trash2 } from 'lucide-react';
import { useState } from 'react';
import { traducir } from '../../i18n';
import { InicialRedonda, PermisoConmutable } from '../../items/share';
import type { PersonaConLaQueComparto } from '../../records/sharing';
import { IconButton } from '../../ui/Button';
import { ConfirmarAccionModal } from '../../ui/kit';
import { Spinner } from '../../ui/Spinner';
import { CajaDeGrupo, FilaDeGrupo } from '../Grupo';
import { espaciosDe, pestaniaElegida, usePaginaDeLista } from '../lists';
import {
  BotonDePeligro,
  ChipDeEspacio,
  claveDe,
  FilaDeRecurso,
  MostrarMas,
  SeccionConTitulo,
  Subpestanias,
} from '../piezas';
import styles from './Centro.module.css';
import type { Centro } from './tipos';
import { useDeUnaPersona } from './useDeUnaPersona';

type Clase = 'directo' | 'team' | 'atlas' | 'teams';

const AYUDAS: Record<Clase, { ayuda?: string; vacio: string }> = {
  directo: {
    ayuda: traducir('Lo que le compartiste a esta persona sola. Se revoca acá mismo.'),
    vacio: traducir('Nada compartido directo.'),
  },
  team: {
    ayuda: traducir(
      'Esto no se revoca de a uno: se saca del team, o se saca a la persona del team.',
    ),
    vacio: traducir('No le llega nada por un team.'),
  },
  atlas: {
    ayuda: traducir('La misma cuenta puede ser una persona distinta en el Atlas de cada espacio.'),
    vacio: traducir('No está vinculada a ninguna persona de tu Atlas.'),
  },
  teams: { vacio: traducir('En ninguno.') },
};

interface PanelDePersonaProps {
  persona: PersonaConLaQueComparto;
  centro: Centro;
}

/** Everything that one person has of the user's, and how to take it back. */
export function PanelDePersona({ persona, centro }: PanelDePersonaProps) {
  const { email, items, teams, atlas } = persona;
  const { ocupado, alternarPermiso, quitar, revocarTodo } = useDeUnaPersona(persona, centro);
  const [wanted, setWanted] = useState<Clase | null>(null);
  const [isAsking, setAsking] = useState(false);
  const directos = items.filter(({ directo }) => directo);
  const porTeam = items.filter(({ directo }) => !directo);
  const clases = [
    { id: 'directo' as const, label: traducir('Compartido directo'), n: directos.length },
    { id: 'team' as const, label: traducir('Le llega por un team'), n: porTeam.length },
    { id: 'atlas' as const, label: traducir('En tu Atlas'), n: atlas.length },
    { id: 'teams' as const, label: traducir('Sus teams'), n: teams.length },
  ];
  const clase = pestaniaElegida(clases, wanted) ?? 'directo';
  const { ayuda, vacio } = AYUDAS[clase];
  const pagina = usePaginaDeLista(clase === 'team' ? porTeam : directos, clase);
  const linked = usePaginaDeLista(atlas, clase);
  const isEmpty = clases.find(({ id }) => id === clase)?.n === 0;

  return (
    <>
      <header className={styles.person}>
        <InicialRedonda texto={email} size={44} />
        <div>
          <h3>{email}</h3>
          <p>
            {items.length === 1
              ? traducir('Tiene 1 cosa tuya')
              : `${traducir('Tiene')} ${items.length} ${traducir('cosas tuyas')}`}
            {espaciosDe(persona).map((nombre) => (
              <ChipDeEspacio key={nombre} nombre={nombre} />
            ))}
          </p>
        </div>
        {(directos.length > 0 || teams.length > 0) && (
          <BotonDePeligro onClick={() => setAsking(true)}>
            {traducir('Revocar todo')}
          </BotonDePeligro>
        )}
      </header>
      <Subpestanias opciones={clases} elegida={clase} onElegir={setWanted} />
      <SeccionConTitulo ayuda={ayuda}>
        {isEmpty && <p className={styles.quiet}>{vacio}</p>}
        {!isEmpty && (clase === 'directo' || clase === 'team') && (
          <CajaDeGrupo>
            {pagina.visibles.map((item) => {
              const isRunning = ocupado === claveDe(item);
              const names = item.via_teams.map(({ nombre }) => nombre).join(', ');
              return (
                <FilaDeGrupo key={claveDe(item)} atenuada={isRunning}>
                  <FilaDeRecurso {...item}>
                    {clase === 'team' ? (
                      <>
                        {item.via_teams.map(({ id, nombre }) => (
                          <button
                            key={id}
                            type="button"
                            className={styles.teamLink}
                            title={traducir('Ir al team')}
                            onClick={() => centro.irATeam(id)}
                          >
                            {nombre}
                          </button>
                        ))}
                        <PermisoConmutable
                          permission={item.permission}
                          title={traducir(
                            'El permiso lo da el team (y el tope de la persona en el team)',
                          )}
                        />
                      </>
                    ) : (
                      <>
                        {names && (
                          <span
                            className={styles.quiet}
                            title={traducir('También le llega por un team')}
                          >
                            + {names}
                          </span>
                        )}
                        <PermisoConmutable
                          permission={item.permiso_directo ?? item.permission}
                          onClick={() => alternarPermiso(item)}
                        />
                        <IconButton
                          label={traducir('Sacarle el acceso')}
                          size="sm"
                          disabled={isRunning}
                          onClick={() => quitar(item)}
                        >
                          {isRunning ? <Spinner size="xs" color="current" /> : <Trash2 size={14} />}
                        </IconButton>
                      </>
                    )}
                  </FilaDeRecurso>
                </FilaDeGrupo>
              );
            })}
          </CajaDeGrupo>
        )}
        {!isEmpty && clase === 'atlas' && (
          <CajaDeGrupo>
            {linked.visibles.map(({ id, nombre, workspace, estado, permission }) => (
              <FilaDeGrupo key={id}>
                <FilaDeRecurso
                  recurso="atlas"
                  nombre={nombre}
                  workspace={workspace}
                  detalle={
                    estado === 'aceptado'
                      ? traducir('vínculo aceptado')
                      : traducir('vínculo sin aceptar')
                  }
                >
                  <PermisoConmutable permission={permission} />
                </FilaDeRecurso>
              </FilaDeGrupo>
            ))}
          </CajaDeGrupo>
        )}
        {clase === 'teams' && (
          <div className={styles.teamLinks}>
            {teams.map(({ id, nombre, permission }) => (
              <button
                key={id}
                type="button"
                className={styles.teamLink}
                onClick={() => centro.irATeam(id)}
              >
                {nombre} · {permission === 'view' ? traducir('Ver') : traducir('Editar')}
              </button>
            ))}
          </div>
        )}
        <MostrarMas pagina={clase === 'atlas' ? linked : pagina} />
      </SeccionConTitulo>
      <ConfirmarAccionModal
        isOpen={isAsking}
        title={traducir('¿Revocarle todo?')}
        message={traducir(
          'Le sacás todo lo que le compartiste directo y la sacás de todos tus teams. Si le llega algo tuyo por otro lado —el team de otra persona, un vínculo del Atlas— eso sigue.',
        )}
        itemName={email}
        primaryButtonLabel={traducir('Revocar todo')}
        onCancel={() => setAsking(false)}
        onConfirm={async () => {
          await revocarTodo();
          setAsking(false);
        }}
      />
    </>
  );
}
