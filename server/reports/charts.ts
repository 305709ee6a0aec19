import type { Grafico } from '../../src/records/report';
import type { Facts } from './facts';
import { type Language, TEXTS } from './texts';

const MOST_BARS = 6;

/** What was done by project, where there are several to compare. Headline figures the page counts by itself. */
export function chartsOf({ done, noted }: Facts, language: Language): Grafico[] {
  const counts = new Map<string, number>();
  for (const { about } of [...done, ...noted]) {
    const subject = about.find(({ type }) => type !== 'person')?.name;
    if (subject) counts.set(subject, (counts.get(subject) ?? 0) + 1);
  }
  if (counts.size < 2) return [];
  const datos = [...counts]
    .map(([nombre, valor]) => ({ nombre, valor }))
    .sort((a, b) => b.valor - a.valor)
    .slice(0, MOST_BARS);
  return [{ tipo: 'barras', titulo: TEXTS[language].doneByProject, datos }];
}
