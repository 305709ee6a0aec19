import { dayNumber } from '../days';
import { dosCifras, hourOfDay } from '../durations';
import { dayAndMonth, type WrittenOn, writtenOn } from './dates';
import { splitNoteLines } from './outline';

/** A line of a note that is to remind of itself. */
export interface DayReminder {
  /** As it was written, such as "9:30", but by a clock of 24 hours. */
  hora: string;
  /** The day, where the line names one: whole, or as day and month. */
  fecha?: string;
  dia?: string;
  texto: string;
}

const REMINDER =
  /^(?:⏰|⏱\ufe0f|🔔)\s*(?:(?:(\d{4}-\d{2}-\d{2})|(\d{1,2}\/\d{1,2}))\s+)?(\d{1,2}:\d{2})(?: ?([ap])[.]?m(?![a-z]))?/iu;

/** The reminders of a note's lines, or of one line, in their order. What was ticked off reminds no more. */
export const leerRecordatorios = (text: string): DayReminder[] =>
  splitNoteLines(text).flatMap(({ marker, hecha, text: texto }) => {
    const [, fecha, dia, clock, half] = REMINDER.exec(marker) ?? [];
    if (!clock || hecha) return [];
    const [hour, minutes] = clock.split(':');
    const hora = half ? `${hourOfDay(Number(hour), half)}:${minutes}` : clock;
    return { hora, texto, ...(fecha && { fecha }), ...(dia && { dia }) };
  });

type Cuando = Pick<DayReminder, 'hora' | 'fecha' | 'dia'>;

/** The day and the hour of the clock at which it rings; null for a time that there isn't. */
export function horaDeAviso(
  { hora, fecha, dia = '' }: Cuando,
  noteDate: WrittenOn,
): { day: string; time: string } | null {
  const { day: written, isMonthFirst } = writtenOn(noteDate);
  const [first = 0, second = 0] = dia.split('/').map(Number);
  // With two digits each it was the application that wrote it, which has the day first.
  const isOwnForm = /^\d\d\/\d\d$/.test(dia);
  const parts = dayAndMonth(first, second, isMonthFirst && !isOwnForm);
  const ofYear = [written.slice(0, 4), ...parts.toReversed().map(dosCifras)].join('-');
  const day = fecha ?? (dia ? ofYear : written);
  const time = hora.padStart(5, '0');
  const isTime = /^(?:[01]\d|2[0-3]):[0-5]\d$/.test(time);
  return isTime && dayNumber(day) !== null ? { day, time } : null;
}

/** When it rings where this device is, in milliseconds. */
export function instanteDeRecordatorio(reminder: Cuando, noteDate: WrittenOn): number | null {
  const at = horaDeAviso(reminder, noteDate);
  return at && new Date(`${at.day}T${at.time}`).getTime();
}

/** Its day and time as the line says them. */
export const cuandoDice = ({ fecha, dia, hora }: Cuando) =>
  [fecha ?? dia, hora].filter(Boolean).join(' ');
