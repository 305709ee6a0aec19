import { traducir } from '../../i18n';
import { addDays } from '../../records/days';
import { duracionBreve } from '../../records/durations';
import { useCalendarPlace } from '../contexts';
import { nombreCortoDelDia } from '../names';
import { usePlanner } from '../planner/context';
import { diasLaborales, PREFERENCIAS_PLANIFICADOR_DEFECTO } from '../planner/preferences';
import styles from './Panel.module.css';

/** How full what is left of the week is. */
export function WeekLoad() {
  const { capSemana, prefs, session } = usePlanner();
  const { calView, calendarWeek } = useCalendarPlace();
  const { pct, capacidad, ocupado, libre } = capSemana;
  if (calView !== 'week' || capacidad === 0) return null;
  const { workStart, workEnd } = { ...PREFERENCIAS_PLANIFICADOR_DEFECTO, ...prefs };
  const days = diasLaborales(prefs).map((day) => nombreCortoDelDia(addDays(calendarWeek, day)));
  const lines = [
    traducir('Tu semana: {{ocupado}} de {{capacidad}} ocupadas — quedan {{libre}} libres.', {
      ocupado: duracionBreve(ocupado),
      capacidad: duracionBreve(capacidad),
      libre: duracionBreve(libre),
    }),
    traducir(
      'Se mide sobre tu jornada ({{desde}}–{{hasta}}) en tus días de trabajo ({{dias}}), sin la comida, la caída de después ni la media hora del final, y sólo sobre los que todavía no pasaron.',
      { desde: workStart, hasta: workEnd, dias: days.join(', ') },
    ),
    session && session.proposals.length > 0
      ? traducir('Incluye los bloques que estás proponiendo.')
      : '',
  ];
  return (
    <span
      className={styles.load}
      title={lines.filter(Boolean).join('\n')}
      data-llena={pct >= 90 ? 'si' : pct >= 70 ? 'casi' : undefined}
    >
      <i className={styles.meter}>
        <b style={{ width: `${Math.min(100, pct)}%` }} />
      </i>
      <span>{traducir('{{pct}}% ocupada', { pct })}</span>
    </span>
  );
}
