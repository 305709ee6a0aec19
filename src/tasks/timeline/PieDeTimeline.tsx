import { CalendarOff, Check, ChevronLeft, ChevronRight } from 'lucide-react';
import { traducir } from '../../i18n';
import { IconButton } from '../../ui/Button';
import { bottomFoot } from '../../ui/bottomNotices';
import { useTasksData, useTaskViewState } from '../screen/contexts';
import { ESCALAS, ESCALAS_TIMELINE, type Escala } from './axis';
import styles from './PieDeTimeline.module.css';

interface PieDeTimelineProps {
  sinFecha: number;
  escala: Escala;
  elegirEscala: (escala: Escala) => void;
  irAHoy: () => void;
  pasarPantalla: (side: -1 | 1) => void;
}

export function PieDeTimeline({
  sinFecha,
  escala,
  elegirEscala,
  irAHoy,
  pasarPantalla,
}: PieDeTimelineProps) {
  return (
    <footer ref={bottomFoot} className={styles.footer}>
      {sinFecha > 0 && (
        <span
          className={styles.undated}
          title={traducir(
            'Tienen fila igual: arrastrá sobre su carril vacío para ponerles la barra',
          )}
        >
          <CalendarOff size={12} aria-hidden="true" />
          <span>
            <b>{sinFecha}</b> {traducir('sin fecha')}
          </span>
        </span>
      )}
      <VerCerradas />
      <span className={styles.rest} />
      <IconButton
        size="sm"
        label={traducir('Una pantalla para atrás')}
        onClick={() => pasarPantalla(-1)}
      >
        <ChevronLeft size={14} />
      </IconButton>
      <button
        type="button"
        className={styles.today}
        title={traducir('Ir a hoy')}
        onClick={() => irAHoy()}
      >
        {traducir('Hoy')}
      </button>
      <IconButton
        size="sm"
        label={traducir('Una pantalla para adelante')}
        onClick={() => pasarPantalla(1)}
      >
        <ChevronRight size={14} />
      </IconButton>
      <fieldset className={styles.scales} aria-label={traducir('Escala')}>
        {ESCALAS.map((each) => (
          <button
            key={each}
            type="button"
            aria-pressed={each === escala}
            onClick={() => elegirEscala(each)}
          >
            {ESCALAS_TIMELINE[each].label}
          </button>
        ))}
      </fieldset>
    </footer>
  );
}

function VerCerradas() {
  const { filtros, filtrar } = useTaskViewState();
  const { cargandoCerradas } = useTasksData();
  const isOn = filtros.hechas || filtros.canceladas;
  return (
    // biome-ignore lint/a11y/useSemanticElements: a box of the application's own.
    <button
      type="button"
      role="checkbox"
      aria-checked={isOn}
      className={styles.closed}
      title={traducir(
        'Hay trabajo cerrado a la vista. Destildalo y se van las hechas y las canceladas de una; los dos botones de arriba las traen por separado. Se prende solo al mirar una fila sola.',
      )}
      onClick={() => filtrar({ hechas: !isOn, canceladas: !isOn })}
    >
      <i>{isOn && <Check size={10} strokeWidth={3.5} aria-hidden="true" />}</i>
      {cargandoCerradas ? traducir('Buscando…') : traducir('Hechas y canceladas')}
    </button>
  );
}
