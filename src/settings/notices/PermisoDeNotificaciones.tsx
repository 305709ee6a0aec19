import type { EstadoDeAvisos } from '../../backend/push';
import { traducir } from '../../i18n';
import { Button } from '../../ui/Button';
import styles from './AjustesDeAvisos.module.css';

interface PermisoDeNotificacionesProps {
  estado: EstadoDeAvisos;
  pidiendo: boolean;
  activar: () => void;
}

/** In the phone's application, for whoever hasn't allowed its notices. The system asks only once. */
export function PermisoDeNotificaciones(props: PermisoDeNotificacionesProps) {
  const { estado, pidiendo, activar } = props;
  if (estado === 'granted' || estado === 'sin-soporte') return null;
  return (
    <div className={styles.banner}>
      <p>
        {estado === 'denied'
          ? traducir(
              'Este dispositivo tiene las notificaciones apagadas. Se prenden en Ajustes de iOS → Quorvanelle → Notificaciones; desde acá el sistema ya no vuelve a preguntar.',
            )
          : traducir(
              'Todavía no diste permiso para notificaciones en este dispositivo. El sistema lo pregunta una sola vez.',
            )}
      </p>
      {estado !== 'denied' && (
        <div>
          <Button size="sm" variant="primary" disabled={pidiendo} onClick={activar}>
            {pidiendo ? traducir('Pidiendo…') : traducir('Permitir notificaciones')}
          </Button>
        </div>
      )}
    </div>
  );
}
