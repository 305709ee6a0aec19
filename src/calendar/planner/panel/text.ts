import { idiomaActual } from '../../../i18n';
import { diaEscrito } from '../../../records/days';
import { diaCortoDeFecha } from '../placement';

/** "Mié 23" where the week is known, else "3/11", or "Nov 3". */
export function textoDeFecha(day: string, isThisWeek: boolean): string {
  const date = day.slice(0, 10);
  const [, month, number] = date.split('-').map(Number);
  if (isThisWeek) return `${diaCortoDeFecha(date)} ${number}`;
  return idiomaActual() === 'es' ? `${number}/${month}` : diaEscrito(date, 'en');
}
