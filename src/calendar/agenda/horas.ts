import { dosCifras } from '../../records/durations';

/** Minutes since midnight of a text that begins with a clock time, or null. */
export function minutosDeHora(text: string | null | undefined): number | null {
  const [, hours, minutes] = /^(\d{1,2}):(\d{1,2})/.exec(text ?? '') ?? [];
  return hours && minutes ? Number(hours) * 60 + Number(minutes) : null;
}

/** The clock time of a moment on this device, or the empty text when it is none. */
export function horaDeFecha(moment: string | number | Date | null | undefined): string {
  const date = new Date(moment ?? Number.NaN);
  if (Number.isNaN(date.getTime())) return '';
  return [date.getHours(), date.getMinutes()].map(dosCifras).join(':');
}
