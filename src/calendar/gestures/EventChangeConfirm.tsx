import { entreComillas, escribirDia, traducir } from '../../i18n';
import type { CalendarEvent, CalendarProvider } from '../../records/calendar/event';
import { DialogoDeConfirmacion, GrupoDeOpciones } from '../../ui/kit';
import { useCalendarData } from '../contexts';
import { ALCANCES } from '../dialog/DeleteEventDialog';
import { describeRecurrence } from '../dialog/recurrence';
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

const TITULOS = {
  mover: traducir('¿Mover el evento?'),
  horario: traducir('¿Cambiar el horario?'),
  repetir: traducir('¿Cambiar la repetición?'),
};

/** What becomes of the other repetitions where the rule is another, or where there is none any more. */
const EFECTO = {
  otra: {
    future: traducir('Las anteriores quedan como están.'),
    all: traducir('La repetición nueva cuenta desde la primera vez, también en lo que ya pasó.'),
  },
  ninguna: {
    future: traducir('Las anteriores quedan como están, y las siguientes se borran.'),
    all: traducir('Queda sólo esta: todas las demás se borran.'),
  },
};

/** Asks before an event goes where it was dragged, or repeats otherwise, and how much of a series goes along. */
export function EventChangeConfirm(props: EventChangeConfirmProps) {
  const { cambioPendiente: change, setCambioPendiente, confirmarCambio, cancelarCambio } = props;
  const { collections } = useCalendarData();
  const { ev, modo, alcance, antes, ahora, otros } = change;
  const isOwnSeries = esSerieLocal(ev);
  const rule = otros?.recurrence;
  const efecto = rule !== undefined && EFECTO[rule ? 'otra' : 'ninguna'];
  const proveedor = PROVEEDORES[calendarOf(ev, collections)?.provider ?? 'ical'];
  const message = [
    ev.title ? entreComillas(ev.title) : traducir('Sin título'),
    ev.recurrence &&
      !isOwnSeries &&
      (rule === null
        ? EFECTO.ninguna.future
        : traducir('Es un evento que se repite: el cambio se aplica a toda la serie.')),
    ev.external_id && proveedor && traducir('También se cambia en {{proveedor}}.', { proveedor }),
  ];
  return (
    <DialogoDeConfirmacion
      isOpen
      tone="info"
      title={TITULOS[modo === 'arriba' || modo === 'abajo' ? 'horario' : modo]}
      message={message.filter(Boolean).join(' ')}
      items={[
        ...(modo === 'repetir' ? [] : antesYAhora(cuando(antes), cuando(ahora))),
        ...(rule === undefined ? [] : antesYAhora(como(antes, ev.recurrence), como(ahora, rule))),
      ]}
      confirmLabel={modo === 'mover' ? traducir('Mover') : traducir('Cambiar')}
      onConfirm={confirmarCambio}
      onCancel={cancelarCambio}
    >
      {isOwnSeries && (
        <GrupoDeOpciones
          etiqueta={
            modo === 'repetir'
              ? traducir('Qué repeticiones cambiar')
              : traducir('Qué repeticiones mover')
          }
          ayuda={
            efecto && alcance !== 'this'
              ? efecto[alcance]
              : traducir('Es un evento que se repite. ¿Cuáles cambian?')
          }
          // Another rule is one for several days.
          opciones={efecto ? ALCANCES.slice(1) : ALCANCES}
          valor={alcance}
          onCambiar={(v) => setCambioPendiente({ ...change, alcance: v })}
        />
      )}
    </DialogoDeConfirmacion>
  );
}

const antesYAhora = (antes: string, ahora: string) => [
  traducir('Antes: {{cuando}}', { cuando: antes }),
  traducir('Ahora: {{cuando}}', { cuando: ahora }),
];

const como = ({ start_date }: When, rule: CalendarEvent['recurrence']): string =>
  rule ? describeRecurrence(rule, start_date) : traducir('No se repite');

function cuando({ start_date, end_date, start_time, end_time }: When): string {
  const write = (day: string) =>
    escribirDia(day, { weekday: 'short', day: 'numeric', month: 'short' });
  const begins = [write(start_date), start_time].filter(Boolean).join(' ');
  if (end_date !== start_date) {
    return `${begins} – ${[write(end_date), end_time].filter(Boolean).join(' ')}`;
  }
  return end_time ? `${begins}–${end_time}` : begins;
}
