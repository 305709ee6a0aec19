import { addDays } from '../../../src/records/days';
import { plegar } from '../../../src/records/search';
import { type Material, sharing } from '../../ai/room';
import type { Database } from '../../database/database';
import { digestByRules } from '../../reports/byRules';
import { factsOf, type Range } from '../../reports/facts';
import type { Language } from '../../reports/texts';

/** What was found, by kind, as the page shows it beside the text that is being written. */
export interface FoundInWorkspace
  extends Record<'recaps' | 'notas' | 'tareas' | 'documentos', number> {
  desde: string;
  hasta: string;
}

/** How many days a wish speaks of. The first that fits counts. */
const PERIODS: [words: RegExp, days: number][] = [
  [/\b(?:hoy|today)\b/, 1],
  [/\b(?:ayer|yesterday)\b/, 2],
  [/\b(?:trimestre|quarter)\b/, 90],
  [/\b(?:meses|months)\b/, 90],
  [/\b(?:mes|month)\b/, 30],
  [/\b(?:quincena|semana pasada|ultimas semanas|last week|fortnight)\b/, 14],
];
const LETTERS = 15_000;

/** Whether a wish names a time, and so means that one. */
export const isAboutTime = (wish: string): boolean =>
  [...PERIODS.map(([words]) => words), /\b(?:semana|week)\b/].some((words) =>
    words.test(plegar(wish)),
  );

export function periodOf(wish: string, today: string): Range {
  const text = plegar(wish);
  const days = PERIODS.find(([words]) => words.test(text))?.[1] ?? 7;
  return { from: addDays(today, 1 - days), to: today };
}

/** What the workspace knows of the days that a wish speaks of, for a model to draw on. */
export async function whatHappened(
  db: Database,
  workspaceId: string,
  range: Range,
  /** That of whoever reads what is made of it. */
  language: Language,
): Promise<{ found: FoundInWorkspace; material: Record<string, Material> }> {
  const facts = await factsOf(db, workspaceId, range);
  const recaps = facts.meetings.filter(({ summary }) => summary);
  return {
    found: {
      recaps: facts.meetings.length,
      notas: facts.notes.length,
      tareas: facts.done.length + facts.cancelled.length + facts.late.length + facts.next.length,
      documentos: facts.documents.length,
      desde: range.from,
      hasta: range.to,
    },
    material: {
      'Tasks, decisions and meetings': [
        digestByRules({
          facts,
          range,
          structure: 'by_project',
          hasInstructions: false,
          language,
        }),
      ],
      Recaps: sharing(
        recaps.map(({ title, date, summary }) => `${date} ${title}\n${summary}`),
        LETTERS,
      ),
      'Daily notes': sharing(
        facts.notes.toReversed().map(({ date, text }) => `${date}\n${text}`),
        LETTERS,
      ),
    },
  };
}
