import { dayNumber } from '../days';
import { splitNoteLines } from './outline';

/** A line of a note that is to remind of itself. */
export interface DayReminder {
  /** As it was written, such as "9:30". */
  hora: string;
  /** The day, where the line names one: whole, or as day and month. */
  fecha?: string;
  dia?: string;
  texto: string;
}

const REMINDER =
  /^(?:⏰|⏱\ufe0f|🔔)\s*(?:(?:(\d{4}-\d{2}-\d{2})|(\d{1,2}\/\d{1,2}))\s+)?(\d{1,2}:\d{2})/u;

/** The reminders of a note's lines, or of one line, in their order. What was ticked off reminds no more. */
export const leerRecordatorios = (text: string): DayReminder[] =>
  splitNoteLines(text).flatMap(({ marker, hecha, text: texto }) => {
    const [, fecha, dia, hora] = REMINDER.exec(marker) ?? [];
    if (!hora || hecha) return [];
    return { hora, texto, ...(fecha && { fecha }), ...(dia && { dia }) };
  });

type Cuando = Pick<DayReminder, 'hora' | 'fecha' | 'dia'>;

/** The day and the hour of the clock at which it rings; null for a time that there isn't. */
export function horaDeAviso(
  { hora, fecha, dia }: Cuando,
  noteDate: string,
): { day: string; time: string } | null {
  const [date = '', month = ''] = dia?.split('/') ?? [];
  const ofYear = [noteDate.slice(0, 4), month.padStart(2, '0'), date.padStart(2, '0')].join('-');
  const day = fecha ?? (dia ? ofYear : noteDate);
  const time = hora.padStart(5, '0');
  const isTime = /^(?:[01]\d|2[0-3]):[0-5]\d$/.test(time);
  return isTime && dayNumber(day) !== null ? { day, time } : null;
}

/** When it rings where this device is, in milliseconds. */
export function instanteDeRecordatorio(reminder: Cuando, noteDate: string): number | null {
  const at = horaDeAviso(reminder, noteDate);
  return at && new Date(`${at.day}T${at.time}`).getTime();
}

/** Its day and time as the line says them. */
export const cuandoDice = ({ fecha, dia, hora }: Cuando) =>
  [fecha ?? dia, hora].filter(Boolean).join(' ');
