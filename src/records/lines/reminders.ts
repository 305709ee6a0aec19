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

/** The reminders of a note's plain text, or of one line, in their order. */
export const leerRecordatorios = (text: string): DayReminder[] =>
  splitNoteLines(text).flatMap(({ marker, text: texto }) => {
    const [, fecha, dia, hora] = REMINDER.exec(marker) ?? [];
    if (!hora) return [];
    return { hora, texto, ...(fecha && { fecha }), ...(dia && { dia }) };
  });

/** When it rings where this device is, in milliseconds; null for a time that there isn't. */
export function instanteDeRecordatorio(
  { hora, fecha, dia }: Pick<DayReminder, 'hora' | 'fecha' | 'dia'>,
  noteDate: string,
): number | null {
  const [date = 0, month = 0] = dia?.split('/').map(Number) ?? [];
  const day = fecha ?? (dia ? dayIn(noteDate.slice(0, 4), month, date) : noteDate);
  const [hours = 0, minutes = 0] = hora.split(':').map(Number);
  if (dayNumber(day) === null || hours > 23 || minutes > 59) return null;
  const [year = 0, monthOf = 0, dateOf = 0] = day.split('-').map(Number);
  return new Date(year, monthOf - 1, dateOf, hours, minutes).getTime();
}

const dayIn = (year: string, month: number, date: number) =>
  [year, String(month).padStart(2, '0'), String(date).padStart(2, '0')].join('-');

/** Its day and time as the line says them. */
export const cuandoDice = ({ fecha, dia, hora }: Pick<DayReminder, 'hora' | 'fecha' | 'dia'>) =>
  [fecha ?? dia, hora].filter(Boolean).join(' ');
