import type { IntelSentence } from '../../editor/marks/types';
import { actionClarity, hasAnchorEntity } from '../../records/ambiguity';
import type { ClosedItem, ClosureContent } from '../../records/dailyNote';
import type { WrittenOn } from '../../records/lines/dates';
import type { NoteReading } from '../../records/lines/findings';
import { splitNoteLines } from '../../records/lines/outline';
import { instanteDeRecordatorio, leerRecordatorios } from '../../records/lines/reminders';

/** The marks of a day, as its editor draws them. Their ids stay while others come and go. */

type EsConocida = (name: string) => boolean;

export function marksOfReading(
  { sentences }: Pick<NoteReading, 'sentences'>,
  esConocida: EsConocida,
): IntelSentence[] {
  return numbered(
    sentences.map(({ cls, text, declarada, dates, urg, acc, people, orgs, projects }) => ({
      cls,
      text,
      declarada,
      dates,
      urg,
      acc,
      ancla: cls === 'T' && hasAnchorEntity({ people, orgs, projects }, esConocida),
    })),
  );
}

/** A closed day shows what was taken over from it, whatever its lines seem to be today. */
export function closureToSentences(
  { tasks, worklog, definitions }: ClosureContent,
  esConocida: EsConocida,
): IntelSentence[] {
  const lineOf = ({ line, title }: ClosedItem) => line || title;
  return numbered([
    ...tasks.map((item) => ({
      cls: 'T',
      text: lineOf(item),
      acc: actionClarity(item),
      ancla: hasAnchorEntity(item, esConocida),
    })),
    ...worklog.map((item) => ({ cls: 'M', text: lineOf(item) })),
    ...definitions.map((item) => ({ cls: 'D', text: lineOf(item) })),
  ]);
}

/** Reminders are what somebody wrote: no reading is needed to find them. */
export const reminderMarks = (text: string, date: WrittenOn, now = Date.now()): IntelSentence[] =>
  numbered(
    splitNoteLines(text).flatMap((line) => {
      const [reminder] = leerRecordatorios(`${line.marker} ${line.text}`);
      if (!reminder) return [];
      const rings = instanteDeRecordatorio(reminder, date);
      return {
        cls: 'R',
        text: `${line.marker} ${line.text}`,
        textoTarea: line.text,
        estado: rings !== null && rings <= now ? ('sonado' as const) : null,
      };
    }),
  );

const numbered = (marks: Omit<IntelSentence, 'id'>[]): IntelSentence[] => {
  const counts = new Map<string, number>();
  return marks.map((mark) => {
    const number = (counts.get(mark.cls) ?? 0) + 1;
    counts.set(mark.cls, number);
    return { ...mark, id: `${mark.cls}${number}` };
  });
};
