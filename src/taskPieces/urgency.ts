import { traducir } from '../i18n';
import { daysBetween, isoDay } from '../records/days';
import { type ConUrgencia, palabraDeUrgencia, senalDeUrgencia } from '../records/taskUrgency';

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

/** What makes a sentence of a note press, in words: the nearest day that it names, or its own words. */
export function urgencyHint(
  sentence: {
    text?: string | null;
    /** As "09/03/2026". */
    dates?: readonly { normalized?: string | null }[] | null;
    urgent?: boolean;
  },
  today = isoDay(),
): string | null {
  const distances = (sentence.dates ?? []).flatMap(({ normalized }) => {
    const [, day, month, year] = /^(\d{2})\/(\d{2})\/(\d{4})$/.exec(normalized ?? '') ?? [];
    return daysBetween(today, `${year}-${month}-${day}`) ?? [];
  });
  const near = distances.filter((days) => days >= 0 && days <= 2);
  if (near.length > 0) return textoDeCercania(Math.min(...near));
  const word = palabraDeUrgencia(sentence.text);
  if (word) return traducir('Dice «{{word}}»', { word });
  return sentence.urgent ? traducir('El renglón dice que es urgente') : null;
}
