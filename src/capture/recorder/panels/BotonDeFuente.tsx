import { AppWindow, Monitor } from 'lucide-react';
import { useRef } from 'react';
import { traducir } from '../../../i18n';
import type { Fuentes } from '../useFuentes';
import { VideoDeStream } from '../VideoDeStream';
import { SelectorDeFuente } from './SelectorDeFuente';
import styles from './sources.module.css';

interface BotonDeFuenteProps {
  fuentes: Fuentes;
  pantallaEnVivo: MediaStream | null;
  recording: boolean;
  miniaturaRef: React.RefObject<HTMLDivElement | null>;
}

/** Which screen or window is looked at. The desktop host can look at another one. */
export function BotonDeFuente({ fuentes, pantallaEnVivo, ...props }: BotonDeFuenteProps) {
  const { puedeElegirFuente, fuenteElegida, fuentePerdida, selectorAbierto } = fuentes;
  const trigger = useRef<HTMLButtonElement>(null);
  const name = fuenteElegida?.nombre ?? traducir('Pantalla completa');
  const Icono = fuenteElegida?.tipo === 'ventana' ? AppWindow : Monitor;
  return (
    <>
      <button
        ref={trigger}
        type="button"
        className={styles.source}
        data-lost={fuentePerdida || undefined}
        title={name}
        disabled={!puedeElegirFuente}
        aria-expanded={puedeElegirFuente ? selectorAbierto : undefined}
        onClick={fuentes.alternarSelector}
      >
        <span ref={props.miniaturaRef} className={styles.picture}>
          {pantallaEnVivo ? (
            <VideoDeStream stream={pantallaEnVivo} />
          ) : fuentes.fotoDeLaFuente ? (
            <img src={fuentes.fotoDeLaFuente} alt="" />
          ) : (
            <Icono size={20} aria-hidden="true" />
          )}
          {props.recording && <small>{traducir('En vivo')}</small>}
        </span>
        <span className={styles.names}>
          <b>{pantallaEnVivo && !puedeElegirFuente ? traducir('Pantalla compartida') : name}</b>
          {fuentePerdida ? (
            <em>{traducir('No se ve esa ventana · mirando la pantalla')}</em>
          ) : (
            puedeElegirFuente && <span>{traducir('Cambiar')}</span>
          )}
        </span>
      </button>
      {selectorAbierto && <SelectorDeFuente fuentes={fuentes} trigger={trigger} />}
    </>
  );
}
