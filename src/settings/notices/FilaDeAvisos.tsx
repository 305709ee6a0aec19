import { Bell, Check } from 'lucide-react';
import { abrirAjustesDeAvisos, esMac, useAvisosDelSistema } from '../../backend/push';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import { IS_NATIVE } from '../../platform/detect';
import { Button } from '../../ui/Button';
import styles from './AjustesDeAvisos.module.css';

/** Whether this device lets notices through, and how to change that. */
export function FilaDeAvisos() {
  const { getToken } = useAuth();
  const { estado, pidiendo, activar, escritorio } = useAvisosDelSistema({ getToken });
  if (!estado || estado === 'sin-soporte') return null;
  const isOn = estado === 'granted';
  const isDenied = estado === 'denied';
  return (
    <div className={styles.device} data-on={isOn || undefined}>
      <span className={styles.badge}>
        <Bell size={18} aria-hidden="true" />
      </span>
      <div>
        <h4>{traducir('Avisos en este dispositivo')}</h4>
        <p>
          {isDenied
            ? whereToAllow(escritorio)
            : estado === 'pendiente'
              ? traducir(
                  'El sistema te preguntó si Quorvanelle puede mandarte avisos: contestá ese cartel.',
                )
              : traducir(
                  'Recordatorios, reuniones y tareas, aunque no tengas Quorvanelle a la vista.',
                )}
        </p>
      </div>
      {isOn && (
        <span className={styles.active}>
          <Check size={14} aria-hidden="true" />
          {traducir('Activados')}
        </span>
      )}
      {isDenied && escritorio && (
        <Button size="sm" variant="quiet" onClick={abrirAjustesDeAvisos}>
          {traducir('Abrir ajustes')}
        </Button>
      )}
      {!isOn && !isDenied && (
        <Button size="sm" variant="primary" busy={pidiendo} onClick={() => void activar()}>
          {estado === 'pendiente' ? traducir('Volver a probar') : traducir('Activar')}
        </Button>
      )}
    </div>
  );
}

function whereToAllow(isDesktop: boolean): string {
  if (isDesktop) {
    return esMac()
      ? traducir(
          'macOS los tiene apagados. Se prenden en Ajustes del Sistema → Notificaciones → Quorvanelle.',
        )
      : traducir(
          'Windows los tiene apagados. Se prenden en Configuración → Notificaciones → Quorvanelle.',
        );
  }
  return IS_NATIVE
    ? traducir('Están bloqueados. Se prenden desde los ajustes del aparato.')
    : traducir(
        'El navegador los tiene bloqueados. Se prenden desde el candado de la barra de direcciones.',
      );
}
