import { X } from 'lucide-react';
import { escribirFecha, traducir } from '../../../i18n';
import { addDays } from '../../../records/days';
import { IconButton } from '../../../ui/Button';
import { PanelLateral, useAnchoRedimensionable, useClosedByBack } from '../../../ui/kit';
import { useCalendarPlace } from '../../contexts';
import { ANCHO_DEL_PANEL } from '../../panel/width';
import screen from '../../screen/Calendar.module.css';
import { usePlanner } from '../context';
import { textoDeRango } from '../minutes';
import { PasosDelPlanificador } from '../PasosDelPlanificador';
import { PasoJornada } from './PasoJornada';
import { PasoQueEntra } from './PasoQueEntra';
import { PasoUbicar } from './PasoUbicar';
import styles from './Planner.module.css';

const ACCENT = '#9951FF';
const NARROWEST = 300;

/** In place of the side panel: chooses what enters the week, and places it. */
export function PlanificadorSemanal() {
  const { session, step, prefs, zones, closePlanner, change } = usePlanner();
  const { calendarWeek } = useCalendarPlace();
  const { width, onResizeMouseDown } = useAnchoRedimensionable(ANCHO_DEL_PANEL);
  useClosedByBack(session !== null, () => {
    if (session?.applying) return;
    if (step === 'ubicar') change((before) => ({ ...before, step: 'elegir' }));
    else closePlanner();
  });
  if (!session) return null;
  const { applying } = session;
  return (
    <div className={screen.panel} data-abierto="">
      <PanelLateral
        titulo={traducir('Planificador')}
        ancho={Math.max(width, NARROWEST)}
        onAgrandar={onResizeMouseDown}
        acciones={
          <>
            <PasosDelPlanificador step={step} accent={ACCENT} />
            <IconButton
              size="sm"
              label={traducir('Salir del planificador')}
              disabled={applying}
              onClick={closePlanner}
            >
              <X size={15} aria-hidden="true" />
            </IconButton>
          </>
        }
        cabecera={
          <div className={styles.under}>
            <span>{semana(calendarWeek)}</span>
            {step !== 'jornada' && (
              <button
                type="button"
                className={styles.hours}
                title={traducir('Editar tu jornada y tu pico de energía')}
                disabled={applying}
                onClick={() => change((before) => ({ ...before, step: 'jornada', volverA: step }))}
              >
                {`${prefs.workStart}–${prefs.workEnd} · ${traducir('pico')} ${textoDeRango(zones.deep)}`}
              </button>
            )}
          </div>
        }
      >
        {step === 'jornada' && <PasoJornada accent={ACCENT} />}
        {step === 'elegir' && <PasoQueEntra />}
        {step === 'ubicar' && <PasoUbicar />}
      </PanelLateral>
    </div>
  );
}

function semana(monday: string): string {
  const write = (day: string) => escribirFecha(day, { day: 'numeric', month: 'short' }) ?? '';
  return `${write(monday)} – ${write(addDays(monday, 6))}`;
}
