import { diaCortoDeFecha } from '../placement';

/** "Mié 23" where the week is known, else "3/11". */
export function textoDeFecha(day: string, isThisWeek: boolean): string {
  const [, month, number] = day.slice(0, 10).split('-').map(Number);
  return isThisWeek ? `${diaCortoDeFecha(day.slice(0, 10))} ${number}` : `${number}/${month}`;
}
