import { traducir } from '../i18n';
import { isoDay } from '../records/days';
import { type ConUrgencia, senalDeUrgencia } from '../records/taskUrgency';

/** What makes a task press, in words. */
export function taskUrgency(
  task: ConUrgencia,
  today = isoDay(),
): { kind: 'urgent' | 'late'; label: string } | null {
  const senal = senalDeUrgencia(task, today);
  if (!senal) return null;
  if (senal.kind === 'late') return { kind: 'late', label: textoDeAtraso(senal.atraso) };
  if ('dias' in senal) return { kind: 'urgent', label: textoDeCercania(senal.dias) };
  const { palabra: word, atraso } = senal;
  const label =
    atraso > 0
      ? traducir('Dice «{{word}}» · {{vencida}}', {
          word,
          vencida: textoDeAtraso(atraso).toLowerCase(),
        })
      : traducir('Dice «{{word}}»', { word });
  return { kind: 'urgent', label };
}

/** Of a date that is today, tomorrow or the day after. */
export const textoDeCercania = (days: number): string =>
  [traducir('Es para HOY'), traducir('Es para mañana'), traducir('Es para pasado mañana')][
    days
  ] as string;

export function textoDeAtraso(days: number): string {
  if (days === 1) return traducir('Venció ayer');
  if (days < 30) return traducir('Venció hace {{days}} días', { days });
  const meses = Math.round(days / 30);
  return meses === 1
    ? traducir('Venció hace {{meses}} mes', { meses })
    : traducir('Venció hace {{meses}} meses', { meses });
}
