import { traducir } from '../../../i18n';
import { Spinner } from '../../../ui/Spinner';
import { DESTINOS_DE_CAPTURA, type DestinoDeCaptura } from './destinos';
import styles from './OpcionesDeDestino.module.css';
import type { Guardando } from './useGuardado';

interface OpcionesDeDestinoProps {
  guardando: Guardando | null;
  onElegir: (destino: DestinoDeCaptura) => void;
}

export function OpcionesDeDestino({ guardando, onElegir }: OpcionesDeDestinoProps) {
  return (
    <div className={styles.targets}>
      {DESTINOS_DE_CAPTURA.map(({ id, titulo, detalle, Icono }) => {
        const isRunning = guardando?.destino === id;
        const isReading = isRunning && guardando.fase === 'leyendo';
        return (
          <button
            key={id}
            type="button"
            disabled={guardando !== null}
            className={styles.target}
            data-running={isRunning || undefined}
            onClick={() => onElegir(id)}
          >
            <span className={styles.icon}>
              {isRunning ? <Spinner size="sm" /> : <Icono size={18} aria-hidden="true" />}
            </span>
            <span>
              <b className={styles.title}>{titulo}</b>
              <span className={styles.detail}>
                {isReading ? traducir('Leyendo el texto de la captura…') : detalle}
              </span>
            </span>
          </button>
        );
      })}
    </div>
  );
}
