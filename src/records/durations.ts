import { between } from './between';

export const dosCifras = (value: number): string => String(value).padStart(2, '0');

/** Whole seconds as "m:ss"; the minutes go on beyond 59. */
export function formatoMinSeg(seconds: number | null | undefined): string {
  const whole = Math.max(0, Math.round(seconds || 0));
  return `${Math.floor(whole / 60)}:${dosCifras(whole % 60)}`;
}

/** A moment of a recording as its texts have it: "05:40", "100:05". */
export const minutoYSegundo = (seconds: number): string =>
  `${dosCifras(Math.floor(seconds / 60))}:${dosCifras(Math.floor(seconds % 60))}`;

/** Minutes since midnight of a text that begins with a clock time, or null. */
export function minutosDeHora(text: string | null | undefined): number | null {
  const [, hours, minutes] = /^(\d{1,2}):(\d{1,2})/.exec(text ?? '') ?? [];
  return hours && minutes ? Number(hours) * 60 + Number(minutes) : null;
}

/** The clock time of so many minutes after midnight; never past the end of the day. */
export function aHora(minutes: number): string {
  const whole = between(Math.round(minutes), 0, 24 * 60 - 1);
  return `${dosCifras(Math.floor(whole / 60))}:${dosCifras(whole % 60)}`;
}

/** A length of time as running text has it: "45 min", "2 h", "2 h 15 min". */
export const duracionEnPalabras = (minutes: number): string => written(minutes, ' h', ' min');

/** The same where there is little room: "45′", "2h", "2h 15′". */
export const duracionBreve = (minutes: number): string => written(minutes, 'h', '′');

function written(minutes: number, hourSign: string, minuteSign: string): string {
  const [hours, rest] = [Math.floor(minutes / 60), minutes % 60];
  const parts = [hours > 0 && hours + hourSign, (rest > 0 || hours === 0) && rest + minuteSign];
  return parts.filter(Boolean).join(' ');
}

/** How many minutes lie between two; below zero where the end comes first. */
export const largoDeRango = ([start, end]: readonly [start: number, end: number]): number =>
  end - start;

/** An hour by a clock of 24, where somebody wrote "a" or "p" for the half of the day. 15 is 15 in any case. */
export const hourOfDay = (hour: number, half: string | undefined): number =>
  half && hour <= 12 ? (hour % 12) + (half.toLowerCase() === 'p' ? 12 : 0) : hour;
