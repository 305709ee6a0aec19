/*
 * Shows the possible reminders as chips to switch on and off, with a sentence beneath. Inherited
 * reminders look chosen while `value` is null, but a click hands that null itself to
 * `toggleReminder`, along with whether the event lasts all day, and passes the resulting list up.
 */
import { traducir } from '../../i18n';
import { BotonMarca } from '../../taskPieces/editor/piezas';
import {
  describeReminders,
  recordatoriosHeredados,
  reminderOptions,
  toggleReminder,
} from '../agenda/recordatorios';
import styles from './Dialog.module.css';

interface ReminderChipsProps {
  /** Null is what each person has in their settings. */
  value: readonly number[] | null;
  allDay: boolean;
  disabled?: boolean;
  onChange: (minutes: number[]) => void;
  /** Says what null means here. */
  heredado?: string;
}

/** When an event reminds of itself. */
export function ReminderChips(props: ReminderChipsProps) {
  const { value, allDay, disabled = false, onChange, heredado } = props;
  // Only null falls back to the inherited ones. An empty list stays empty and means no reminders.
  const chosen = value ?? recordatoriosHeredados(allDay);
  return (
    <div className={styles.reminders}>
      <fieldset disabled={disabled} aria-label={traducir('Avisos')}>
        {reminderOptions(allDay).map(({ minutos, etiqueta }) => (
          <BotonMarca
            key={minutos}
            label={etiqueta}
            activa={chosen.includes(minutos)}
            onCambiar={() => onChange(toggleReminder(value, minutos, { todoElDia: allDay }))}
          />
        ))}
      </fieldset>
      <p>{value === null && heredado ? heredado : describeReminders(chosen, allDay)}</p>
    </div>
  );
}
