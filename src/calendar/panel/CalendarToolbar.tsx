import { traducir } from '../../i18n';
import { useTasksData } from '../../tasks/elsewhere';
import { Button } from '../../ui/Button';
import { BarraDePestanas } from '../../ui/kit';
import { Spinner } from '../../ui/Spinner';
import { useCalendarData, useCalendarNow, useCalendarPlace } from '../contexts';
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
  return (
    <div className={styles.toolbar}>
      {(isReading || estado === 'cargando') && <Spinner size="xs" />}
      <Button size="sm" onClick={() => irADia(today)}>
        {traducir('Hoy')}
      </Button>
      <BarraDePestanas
        etiqueta={traducir('Vista')}
        tabs={VIEWS}
        value={calView}
        onChange={handleSwitchView}
      />
    </div>
  );
}
