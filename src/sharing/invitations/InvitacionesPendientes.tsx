import { Check, Kanban, UserRound, X } from 'lucide-react';
import { type ReactNode, useState } from 'react';
import { ServerFunctionError } from '../../backend/caller';
import { linkEntityUserRespond } from '../../backend/calls/entityLinks';
import { dejarDeTener, ubicar } from '../../backend/calls/sharing';
import { eventBus } from '../../backend/events';
import { useAuth } from '../../backend/session';
import { useWorkspace } from '../../backend/workspace';
import { entreComillas, traducir } from '../../i18n';
import type { InvitacionPendiente } from '../../records/sharing';
import { Button } from '../../ui/Button';
import { useInvitaciones } from '../contadores';
import { ElegirEspacio } from '../ElegirEspacio';
import { Tarjeta } from '../Tarjeta';
import styles from './InvitacionesPendientes.module.css';

type Invitacion = InvitacionPendiente['para_vos'][number];

/** Over the page there is room for so many of each kind; the others come up as these are answered. */
const A_LA_VISTA = 3;

/** The invitations that wait for an answer: over the page, or in line at the head of a list. */
export function InvitacionesPendientes({ enLinea = false }: { enLinea?: boolean }) {
  const invitaciones = useInvitaciones();
  const [open, setOpen] = useState<string | null>(null);
  const ofKind = (isBoard: boolean) =>
    invitaciones
      .filter(({ recurso }) => (recurso === 'board') === isBoard)
      .slice(0, enLinea ? undefined : A_LA_VISTA);
  const shown = [...ofKind(false), ...ofKind(true)];
  if (shown.length === 0) return null;
  return (
    <div className={styles.cards} data-inline={enLinea || undefined}>
      {shown.map((invitacion) => {
        const clave = `${invitacion.recurso}:${invitacion.recurso_id}`;
        return (
          <TarjetaDeInvitacion
            key={clave}
            invitacion={invitacion}
            eligiendo={open === clave}
            onElegir={(isOpen) => setOpen(isOpen ? clave : null)}
          />
        );
      })}
    </div>
  );
}

interface TarjetaProps {
  invitacion: Invitacion;
  /** The workspaces are shown to choose one. */
  eligiendo: boolean;
  onElegir: (open: boolean) => void;
}

function TarjetaDeInvitacion({ invitacion, eligiendo, onElegir }: TarjetaProps) {
  const { userWorkspaces, selectedWorkspaceId } = useWorkspace();
  const { ocupado, error, responder } = useRespuesta(invitacion);
  const { recurso, nombre, de, permission } = invitacion;
  const isBoard = recurso === 'board';

  function aceptar() {
    if (userWorkspaces.length > 1) return onElegir(!eligiendo);
    void responder(userWorkspaces[0]?.id ?? selectedWorkspaceId);
  }
  return (
    <Tarjeta
      icono={isBoard ? Kanban : UserRound}
      etiqueta={isBoard ? traducir('TABLERO COMPARTIDO') : traducir('INVITACIÓN')}
      titulo={
        isBoard
          ? [entreComillas(nombre), de].filter(Boolean).join(' · ')
          : traducir('Te vincularon como «{{nombre}}»', {
              nombre: nombre || traducir('persona'),
            })
      }
    >
      <p>{isBoard ? explainBoard(permission) : EXPLICACION_DE_VINCULO}</p>
      {eligiendo ? (
        <>
          <ElegirEspacio
            titulo={isBoard ? traducir('Ponerlo en') : traducir('Aceptar en el workspace')}
            ocupado={ocupado}
            onElegir={({ id }) => responder(id)}
          />
          <div className={styles.answers}>
            <Button size="sm" variant="quiet" onClick={() => onElegir(false)}>
              {traducir('Cancelar')}
            </Button>
          </div>
        </>
      ) : (
        <div className={styles.answers}>
          <Button
            size="sm"
            variant="primary"
            busy={ocupado}
            icon={<Check size={13} />}
            onClick={aceptar}
          >
            {traducir('Aceptar')}
          </Button>
          <Button
            size="sm"
            disabled={ocupado}
            icon={<X size={13} />}
            onClick={() => responder(null)}
          >
            {traducir('Rechazar')}
          </Button>
        </div>
      )}
      {error && (
        <p role="alert" className={styles.error}>
          {error}
        </p>
      )}
    </Tarjeta>
  );
}

const explainBoard = (permission: string): ReactNode =>
  permission === 'view'
    ? traducir('Vas a ver las tareas de ese tablero, y sólo ésas. Sin poder editarlas.')
    : traducir('Vas a ver y mover las tareas de ese tablero, y sólo ésas.');

const EXPLICACION_DE_VINCULO = (
  <>
    {traducir('Al aceptar vas a ver las')} <b>{traducir('tareas')}</b> {traducir('y')}{' '}
    <b>{traducir('documentos')}</b> {traducir('asociados a esa persona.')}
  </>
);

/** Accepts into a workspace, or declines where there is none. */
function useRespuesta({ recurso, recurso_id: id }: Invitacion) {
  const { getToken } = useAuth();
  const [ocupado, setOcupado] = useState(false);
  const [error, setError] = useState('');

  async function responder(workspaceId: string | null) {
    setOcupado(true);
    setError('');
    try {
      if (recurso === 'atlas') {
        await linkEntityUserRespond(id, workspaceId !== null, getToken(), workspaceId);
      } else if (workspaceId === null) await dejarDeTener(recurso, id, getToken());
      else await ubicar(recurso, id, workspaceId, getToken());
      if (workspaceId !== null) {
        eventBus.emit('tasks:updated', {});
        if (recurso === 'atlas') eventBus.emit('workspace:documents:changed', {});
      }
      eventBus.emit('notifications:changed', {});
    } catch (failure) {
      const byTeam = failure instanceof ServerFunctionError && failure.code === 'por_team';
      setError(
        byTeam
          ? traducir(
              'Este tablero te llega por un team: para dejar de verlo, salí del team (menú de tu usuario → Teams y compartidos).',
            )
          : workspaceId === null
            ? traducir('No se pudo rechazar. Probá de nuevo.')
            : traducir('No se pudo aceptar. Probá de nuevo.'),
      );
    }
    setOcupado(false);
  }
  return { ocupado, error, responder };
}
