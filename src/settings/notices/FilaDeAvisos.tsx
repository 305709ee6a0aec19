import { Bell } from 'lucide-react';
import { abrirAjustesDeAvisos, type EstadoDeAvisos, esEscritorio, esMac } from '../../backend/push';
import { traducir } from '../../i18n';
import { IS_NATIVE } from '../../platform/detect';
import { Button } from '../../ui/Button';
import { FilaConInsignia } from '../../ui/kit';
import styles from './FilaDeAvisos.module.css';

interface FilaDeAvisosProps {
  estado: EstadoDeAvisos;
  pidiendo: boolean;
  activar: () => void;
  titulo?: string;
  abrirAjustes?: () => void;
}

/** Whether this device lets notices through, and how to change that. */
export function FilaDeAvisos(props: FilaDeAvisosProps) {
  const { estado, pidiendo, activar, titulo = traducir('Avisos') } = props;
  const { abrirAjustes = abrirAjustesDeAvisos } = props;
  if (estado === 'sin-soporte') return null;
  const isOn = estado === 'granted';
  return (
    <FilaConInsignia
      insignia={
        <span className={styles.badge} data-on={isOn || undefined}>
          <Bell size={18} aria-hidden="true" />
        </span>
      }
      titulo={titulo}
      texto={textOf(estado)}
      hecho={isOn && traducir('Activados')}
    >
      {estado === 'denied' && esEscritorio() && (
        <Button size="sm" variant="quiet" onClick={abrirAjustes}>
          {traducir('Abrir ajustes')}
        </Button>
      )}
      {(estado === 'prompt' || estado === 'pendiente') && (
        <Button size="sm" variant="primary" disabled={pidiendo} onClick={activar}>
          {pidiendo
            ? traducir('Activando…')
            : estado === 'pendiente'
              ? traducir('Volver a probar')
              : traducir('Activar')}
        </Button>
      )}
    </FilaConInsignia>
  );
}

function textOf(estado: EstadoDeAvisos): string {
  if (estado === 'pendiente') {
    return traducir(
      'El sistema te preguntó si Quorvanelle puede mandarte avisos: contestá ese cartel.',
    );
  }
  if (estado !== 'denied') {
    return traducir('Recordatorios, reuniones y tareas, aunque no tengas Quorvanelle a la vista.');
  }
  if (esEscritorio()) {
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
