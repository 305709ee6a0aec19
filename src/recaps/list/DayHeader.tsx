import { CalendarDays, ListChecks } from 'lucide-react';
import { traducir } from '../../i18n';
import type { ActionablesSummary } from '../../records/actionItem';
import { IconButton } from '../../ui/Button';
import { RowName } from '../../ui/rowName';
import type { RecapListActions } from './actions';
import type { RecapDay } from './groups';
import styles from './RecapList.module.css';
import { dayLabel } from './texts';

interface DayHeaderProps {
  day: RecapDay;
  counts: ActionablesSummary;
  on: RecapListActions;
}

export function DayHeader({ day, counts, on }: DayHeaderProps) {
  const { date, recaps } = day;
  const pending = recaps.reduce((sum, { id }) => sum + (counts[id]?.pending ?? 0), 0);
  const { abrirDia } = on;
  const label = dayLabel(date);
  const pendingLabel =
    pending > 0
      ? traducir('Ver y gestionar los {{n}} accionables pendientes de este día', { n: pending })
      : traducir('Ver los accionables de este día');
  return (
    <header className={styles.day}>
      <h3>{label}</h3>
      {abrirDia && (
        <button
          type="button"
          className={styles.pending}
          data-pending={pending > 0 || undefined}
          title={pendingLabel}
          aria-label={`${pendingLabel}: ${label}`}
          onClick={() => abrirDia(day)}
        >
          <ListChecks size={13} aria-hidden="true" />
          {pending > 0 && pending}
        </button>
      )}
      {date && (
        <RowName value={label}>
          <IconButton
            size="sm"
            label={traducir('Ver este día en el calendario')}
            onClick={() => on.irAlCalendario(date)}
          >
            <CalendarDays size={13} />
          </IconButton>
        </RowName>
      )}
    </header>
  );
}
