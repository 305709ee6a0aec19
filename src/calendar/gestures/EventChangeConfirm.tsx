import { escribirDia, traducir } from '../../i18n';
import type { CalendarProvider } from '../../records/calendar/event';
import { DialogoDeConfirmacion, GrupoDeOpciones } from '../../ui/kit';
import { useCalendarData } from '../contexts';
import { ALCANCES } from '../dialog/DeleteEventDialog';
import { esSerieLocal, type PendingEventChange, type When } from '../events/changes';
import { calendarOf } from '../events/readOnly';

interface EventChangeConfirmProps {
  cambioPendiente: PendingEventChange;
  setCambioPendiente: (change: PendingEventChange) => void;
  confirmarCambio: () => void;
  cancelarCambio: () => void;
}

const PROVEEDORES: Partial<Record<CalendarProvider, string>> = {
  google: 'Google Calendar',
  microsoft: 'Outlook',
  apple: 'iCloud',
};

/** Asks before an event goes where it was dragged, and how much of a series goes along. */
export function EventChangeConfirm(props: EventChangeConfirmProps) {
  const { cambioPendiente: change, setCambioPendiente, confirmarCambio, cancelarCambio } = props;
  const { collections } = useCalendarData();
  const { ev, modo, alcance, antes, ahora, otros } = change;
  const isOwnSeries = esSerieLocal(ev);
  const isMove = modo === 'mover';
  const proveedor = PROVEEDORES[calendarOf(ev, collections)?.provider ?? 'ical'];
  const message = [
    ev.title ? `«${ev.title}»` : traducir('Sin título'),
    ev.recurrence &&
      !isOwnSeries &&
      traducir('Es un evento que se repite: el cambio se aplica a toda la serie.'),
    ev.external_id && proveedor && traducir('También se cambia en {{proveedor}}.', { proveedor }),
  ];
  return (
    <DialogoDeConfirmacion
      isOpen
      tone="info"
      title={isMove ? traducir('¿Mover el evento?') : traducir('¿Cambiar el horario?')}
      message={message.filter(Boolean).join(' ')}
      items={[
        traducir('Antes: {{cuando}}', { cuando: cuando(antes) }),
        traducir('Ahora: {{cuando}}', { cuando: cuando(ahora) }),
      ]}
      confirmLabel={isMove ? traducir('Mover') : traducir('Cambiar')}
      onConfirm={confirmarCambio}
      onCancel={cancelarCambio}
    >
      {isOwnSeries && (
        <GrupoDeOpciones
          etiqueta={traducir('Qué repeticiones mover')}
          ayuda={traducir('Es un evento que se repite. ¿Cuáles cambian?')}
          // Another rule is one for several days.
          opciones={otros?.recurrence === undefined ? ALCANCES : ALCANCES.slice(1)}
          valor={alcance}
          onCambiar={(v) => setCambioPendiente({ ...change, alcance: v })}
        />
      )}
    </DialogoDeConfirmacion>
  );
}

function cuando({ start_date, end_date, start_time, end_time }: When): string {
  const write = (day: string) =>
    escribirDia(day, { weekday: 'short', day: 'numeric', month: 'short' });
  const begins = [write(start_date), start_time].filter(Boolean).join(' ');
  if (end_date !== start_date) {
    return `${begins} – ${[write(end_date), end_time].filter(Boolean).join(' ')}`;
  }
  return end_time ? `${begins}–${end_time}` : begins;
}
