/*
 * Edits the days of an event and, unless it lasts all day, its hours. It keeps no state: the
 * values come from `form`, and each control sends only its own field to `edit`. Ticking the box
 * thus sends `allDay` alone and leaves the times out of the change.
 */
import { traducir } from '../../i18n';
import { CampoDeFecha } from '../../taskPieces/editor/piezas';
import { CampoHora } from '../../ui/CampoHora';
import { Checkbox } from '../../ui/Field';
import { useTheme } from '../../ui/theme';
import styles from './Dialog.module.css';
import type { EditForm, EventForm } from './useForm';

interface WhenFieldsProps {
  form: EventForm;
  edit: EditForm;
  disabled: boolean;
}

/** From when until when. The hours of a whole day wait for it to have some again. */
export function WhenFields({ form, edit, disabled }: WhenFieldsProps) {
  const { theme } = useTheme();
  // A date is passed on only if there is one, so clearing a date field sends nothing. The start is
  // the earliest day given to the end field, but a later start sends no new end along with it.
  const { startDate, endDate, allDay, startTime, endTime } = form;
  // Shared by both hour fields, which get `disabled` directly as well as from the `fieldset`
  // around them.
  const hour = { theme, disabled, ancho: 64 };
  return (
    <fieldset className={styles.when} disabled={disabled}>
      <Checkbox checked={allDay} onChange={(isAllDay) => edit({ allDay: isAllDay })}>
        {traducir('Todo el día')}
      </Checkbox>
      <div className={styles.line}>
        <span className={styles.moment}>
          <CampoDeFecha
            etiqueta={traducir('Empieza')}
            vacio={traducir('Elegir fecha…')}
            valor={startDate}
            onCambiar={(date) => date && edit({ startDate: date })}
          />
          {!allDay && (
            <CampoHora
              {...hour}
              etiqueta={traducir('Empieza')}
              value={startTime}
              onChange={(time) => edit({ startTime: time })}
            />
          )}
        </span>
        <span className={styles.moment}>
          →
          <CampoDeFecha
            etiqueta={traducir('Termina')}
            vacio={traducir('Elegir fecha…')}
            valor={endDate}
            min={startDate}
            onCambiar={(date) => date && edit({ endDate: date })}
          />
          {!allDay && (
            <CampoHora
              {...hour}
              etiqueta={traducir('Termina')}
              value={endTime}
              onChange={(time) => edit({ endTime: time })}
            />
          )}
        </span>
      </div>
    </fieldset>
  );
}
