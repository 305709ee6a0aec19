import { horaDeFecha } from '../../records/days';
import { minutosDeHora } from '../../records/durations';
import type { Meeting } from '../../records/meeting';
import type { EventoDeAgenda } from './eventos';

/** `event_id` is the event of the calendar that it recorded. */
export type RecapDeAgenda = Pick<Meeting, 'id'> &
  Partial<Pick<Meeting, 'name' | 'created_at' | 'event_id'>>;

/** A row of a day's agenda, from the morning to the evening. */
export type FilaDelDia<Evento = EventoDeAgenda, Recap = RecapDeAgenda> =
  | {
      tipo: 'evento';
      key: string;
      id: EventoDeAgenda['id'];
      titulo: string;
      /** Both are empty for an event that takes all day. */
      hora: string;
      fin: string;
      todoElDia: boolean;
      hecho: boolean;
      enCurso: boolean;
      recapId: RecapDeAgenda['id'] | null;
      color: string | null;
      coleccion: NonNullable<EventoDeAgenda['collection_id']> | null;
      evento: Evento;
    }
  | {
      tipo: 'recap';
      key: string;
      titulo: string;
      hora: string;
      recapId: RecapDeAgenda['id'];
      hecho: true;
      recap: Recap;
    }
  | { tipo: 'ahora'; key: 'ahora'; hora: string };

/** What stays together in the order of the day: an event and its recap, or a recap alone. */
interface Bloque<Fila> {
  minuto: number;
  filas: Fila[];
}

const END_OF_DAY = 24 * 60;

/** The events and recaps of a day in their order, with the present moment among them. */
export function filasDelDia<Evento extends EventoDeAgenda, Recap extends RecapDeAgenda>(
  eventos: readonly Evento[],
  recaps: readonly Recap[],
  ahora = '',
): FilaDelDia<Evento, Recap>[] {
  type Fila = FilaDelDia<Evento, Recap>;
  const recapDeEvento = new Map(
    recaps
      .filter(({ event_id }) => event_id != null)
      .map((recap) => [String(recap.event_id), recap]),
  );
  const linked = new Set<Recap>();

  const deEventos = eventos.map((evento): Bloque<Fila> => {
    const recap = recapDeEvento.get(String(evento.id));
    if (recap) linked.add(recap);
    const fila = filaDeEvento(evento, recap, ahora);
    return {
      minuto: fila.todoElDia ? -1 : (minutosDeHora(fila.hora) ?? 0),
      filas: recap ? [fila, filaDeRecap(recap)] : [fila],
    };
  });
  const deRecaps = recaps
    .filter((recap) => !linked.has(recap))
    .map((recap): Bloque<Fila> => {
      const fila = filaDeRecap(recap);
      return { minuto: minutosDeHora(fila.hora) ?? END_OF_DAY, filas: [fila] };
    });
  const bloques = [...deEventos, ...deRecaps].sort((a, b) => a.minuto - b.minuto);

  const minuto = minutosDeHora(ahora);
  if (minuto !== null) {
    const next = bloques.findIndex((bloque) => bloque.minuto > minuto);
    const row: Bloque<Fila> = { minuto, filas: [{ tipo: 'ahora', key: 'ahora', hora: ahora }] };
    bloques.splice(next < 0 ? bloques.length : next, 0, row);
  }
  return bloques.flatMap(({ filas }) => filas);
}

function filaDeEvento<Evento extends EventoDeAgenda>(
  evento: Evento,
  recap: RecapDeAgenda | undefined,
  ahora: string,
) {
  const { hora, fin } = horario(evento);
  const enCurso = !recap && estaEnCurso(evento, ahora);
  const isPast = Boolean(ahora && hora) && limite(hora, fin || hora) < ahora;
  return {
    tipo: 'evento' as const,
    key: `e${evento.id}`,
    id: evento.id,
    titulo: evento.title ?? '',
    hora,
    fin,
    todoElDia: evento.all_day === true,
    hecho: Boolean(recap) || (isPast && !enCurso),
    enCurso,
    recapId: recap?.id ?? null,
    color: evento.color ?? null,
    coleccion: evento.collection_id ?? null,
    evento,
  };
}

function filaDeRecap<Recap extends RecapDeAgenda>(recap: Recap) {
  return {
    tipo: 'recap' as const,
    key: `m${recap.id}`,
    titulo: recap.name ?? '',
    hora: horaDeFecha(recap.created_at),
    recapId: recap.id,
    hecho: true as const,
    recap,
  };
}

/** Whether an event of today goes on at a clock time; one without an end does so until midnight. */
function estaEnCurso(evento: EventoDeAgenda, ahora: string): boolean {
  const { hora, fin } = horario(evento);
  if (!hora || !ahora || hora > ahora) return false;
  return !fin || ahora < limite(hora, fin);
}

function horario({ all_day, start_time, end_time }: EventoDeAgenda) {
  if (all_day) return { hora: '', fin: '' };
  return { hora: (start_time ?? '').slice(0, 5), fin: (end_time ?? '').slice(0, 5) };
}

/** An event that ends before its start ends on the next day. */
const limite = (hora: string, fin: string) => (fin < hora ? '24:00' : fin);
