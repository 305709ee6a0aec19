import { Check } from 'lucide-react';
import { abrirAjustesDeAvisos, type EstadoDeAvisos, esMac } from '../../backend/push';
import { traducir } from '../../i18n';
import { Button } from '../../ui/Button';
import styles from './AjustesDeAvisos.module.css';

interface AvisosDelEscritorioProps {
  /** What the last test said. */
  estado: EstadoDeAvisos;
  probando: boolean;
  alActivar: () => void;
}

/** Whether the computer's system lets the notices of the desktop application through. */
export function AvisosDelEscritorio({ estado, probando, alActivar }: AvisosDelEscritorioProps) {
  const textos = esMac() ? MAC : WINDOWS;
  if (estado === 'granted') {
    return (
      <p className={styles.allowed}>
        <Check size={15} aria-hidden="true" />
        {textos.permitidos}
      </p>
    );
  }
  const probar = (label: string, isMain: boolean) => (
    <Button
      size="sm"
      variant={isMain ? 'primary' : 'secondary'}
      disabled={probando}
      onClick={alActivar}
    >
      {probando ? traducir('Probando…') : label}
    </Button>
  );
  return (
    <div className={styles.banner}>
      <p>
        {estado === 'denied'
          ? textos.apagados
          : estado === 'pendiente'
            ? traducir(
                'El sistema te preguntó si Quorvanelle puede mandarte avisos. Contestá ese cartel y volvé a probar.',
              )
            : traducir(
                'Para que los avisos te lleguen también cuando la app no está a la vista, el sistema tiene que permitirlos.',
              )}
      </p>
      <div>
        {estado === 'denied' ? (
          <>
            <Button size="sm" variant="primary" disabled={probando} onClick={abrirAjustesDeAvisos}>
              {textos.abrir}
            </Button>
            {probar(traducir('Volver a probar'), false)}
          </>
        ) : (
          probar(estado === 'pendiente' ? traducir('Volver a probar') : textos.permitir, true)
        )}
      </div>
    </div>
  );
}

const MAC = {
  permitidos: traducir(
    'Los avisos de macOS están permitidos: te llegan también cuando la app no está a la vista.',
  ),
  apagados: traducir(
    'macOS tiene apagados los avisos de Quorvanelle: te llegan a la campanita pero no a la pantalla. Prendelos en Ajustes del Sistema → Notificaciones → Quorvanelle.',
  ),
  abrir: traducir('Abrir Ajustes de macOS'),
  permitir: traducir('Permitir avisos de macOS'),
};

const WINDOWS = {
  permitidos: traducir(
    'Los avisos de Windows están permitidos: te llegan también cuando la app no está a la vista.',
  ),
  apagados: traducir(
    'Windows tiene apagados los avisos de Quorvanelle: te llegan a la campanita pero no a la pantalla. Prendelos en Configuración → Notificaciones → Quorvanelle.',
  ),
  abrir: traducir('Abrir Configuración de Windows'),
  permitir: traducir('Permitir avisos de Windows'),
};
