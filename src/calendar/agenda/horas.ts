import { dosCifras } from '../../records/durations';

/** The clock time of a moment on this device, or the empty text when it is none. */
export function horaDeFecha(moment: string | number | Date | null | undefined): string {
  const date = new Date(moment ?? Number.NaN);
  if (Number.isNaN(date.getTime())) return '';
  return [date.getHours(), date.getMinutes()].map(dosCifras).join(':');
}
