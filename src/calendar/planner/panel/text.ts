import { diaCortoDeFecha } from '../placement';

/** "45′", "1h 30′", "2h" */
export function textoDeMinutos(minutes: number): string {
  const [hours, rest] = [Math.floor(minutes / 60), minutes % 60];
  if (hours === 0) return `${rest}′`;
  return rest === 0 ? `${hours}h` : `${hours}h ${rest}′`;
}

/** "Mié 23" where the week is known, else "3/11". */
export function textoDeFecha(day: string, isThisWeek: boolean): string {
  const [, month, number] = day.slice(0, 10).split('-').map(Number);
  return isThisWeek ? `${diaCortoDeFecha(day.slice(0, 10))} ${number}` : `${number}/${month}`;
}
