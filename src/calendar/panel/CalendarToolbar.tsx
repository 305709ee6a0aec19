import { CalendarRange } from 'lucide-react';
import { traducir } from '../../i18n';
import { useTasksData } from '../../tasks/elsewhere';
import { Button } from '../../ui/Button';
import { BarraDePestanas } from '../../ui/kit';
import { Spinner } from '../../ui/Spinner';
import { useCalendarData, useCalendarHost, useCalendarNow, useCalendarPlace } from '../contexts';
import { usePlanner } from '../planner/context';
import styles from '../screen/Calendar.module.css';
import type { CalView } from '../screen/usePlace';

const VIEWS: { key: CalView; label: string }[] = [
  { key: 'month', label: traducir('Mes') },
  { key: 'week', label: traducir('Semana') },
];

/** At the right of the header of both views. */
export function CalendarToolbar() {
  const { calView, handleSwitchView, irADia } = useCalendarPlace();
  const { today } = useCalendarNow();
  const { isReading } = useCalendarData();
  const { estado } = useTasksData();
  const { mayWrite } = useCalendarHost();
  const { session, startPlanner } = usePlanner();
  const isPlanning = session !== null;
  return (
    <div className={styles.toolbar}>
      {(isReading || estado === 'cargando') && (
        <span className={styles.reading}>
          <Spinner size="xs" />
        </span>
      )}
      {calView === 'week' && mayWrite && (
        <Button
          size="sm"
          icon={<CalendarRange size={14} aria-hidden="true" />}
          aria-label={traducir('Planificador')}
          title={traducir(
            'Planificar la semana: elegís qué entra, dónde va tu energía y lo acomoda',
          )}
          aria-pressed={isPlanning}
          className={styles.planner}
          onClick={isPlanning ? undefined : startPlanner}
        >
          <span className={styles.word}>{traducir('Planificador')}</span>
        </Button>
      )}
      <Button size="sm" disabled={isPlanning} onClick={() => irADia(today)}>
        {traducir('Hoy')}
      </Button>
      {/* The planner is about the week that is shown. */}
      <div inert={isPlanning} className={styles.views}>
        <BarraDePestanas
          etiqueta={traducir('Vista')}
          tabs={VIEWS}
          value={calView}
          onChange={handleSwitchView}
        />
      </div>
    </div>
  );
}
