import { diaEscrito } from '../../src/records/days';
import {
  escribirReferencia,
  type ReferenciaDeDigest,
  textoDeDigest,
} from '../../src/records/digest';
import type { Fact } from './facts';
import { type Language, TEXTS } from './texts';

/** What a model has to know of these lines. */
export const MARKS =
  'In lists of facts "M ✓" marks what was done, "D" a decision, "T" a task that is still open, and "T 🔴" one that is late.';

export type Line = (fact: Fact, except?: string) => string;

/** How each kind of fact is written: its mark, its name as a link, whom it concerns, its day. */
export function linesIn(language: Language) {
  const dayIn = (date: string) => diaEscrito(date, language);
  const named = (tipo: ReferenciaDeDigest['tipo'], { id, title, date }: Fact) => {
    const place = id === null ? { tipo: 'dia' as const, id: date } : { tipo, id: String(id) };
    return escribirReferencia(place, title || TEXTS[language].untitled);
  };
  const line =
    (write: (fact: Fact) => string): Line =>
    (fact, except) => {
      const about = fact.about.map(({ name }) => name).filter((name) => name !== except);
      return [`- ${write(fact)}`, ...about.slice(0, 3).map(textoDeDigest)].join(' · ');
    };
  return {
    named,
    done: line((task) => `M ✓ ${named('tarea', task)} · ${dayIn(task.date)}`),
    decision: line((fact) => `D ${textoDeDigest(fact.title)} · ${dayIn(fact.date)}`),
    meeting: line((fact) => `${named('recap', fact)} · ${dayIn(fact.date)}`),
    document: line((fact) => named('doc', fact)),
    next: line((task) => `T ${named('tarea', task)} → ${dayIn(task.date)}`),
    late: line((task) => `T 🔴 ${named('tarea', task)} → ${dayIn(task.date)}`),
  };
}

/** Where only the words are shown, nobody knows the marks. */
export const withoutMark = (line: string): string => line.replace(/^(?:T 🔴|M ✓|[TMD]) /u, '');
