import { useEffect, useRef } from 'react';
import { useDailyScreen, useDayFact } from '../screen/context';
import type { DayNote } from '../store/DayNote';
import { useDayLines, useLineas } from './context';
import { closureToSentences, marksOfReading, reminderMarks } from './marks';
import { useClosure } from './useClosure';
import { useReminderTick } from './useReminderTick';

/** Draws over the text of a day what its lines are and what became of them. */
export function MarcasDelDia({ day }: { day: DayNote }) {
  const { isMonthFirst } = useDailyScreen();
  const { estadosDe, esConocida } = useLineas();
  const { renglones: text, reading } = useDayLines(day);
  const closed_at = useDayFact(day, (view) => view.closed_at ?? null);
  const closure_id = useDayFact(day, (view) => view.closure_id ?? null);
  const { data: closure } = useClosure({ closed_at, closure_id });
  const now = useReminderTick(text, day.date);
  const estados = estadosDe(day.date);
  const shown = useRef('');

  useEffect(() => {
    day.editor?.setIntelligenceEstados(estados);
  }, [day, estados]);

  useEffect(() => {
    if (closed_at && !closure) return;
    const marks = closure
      ? closureToSentences(closure, esConocida)
      : marksOfReading(reading, esConocida);
    const all = [...marks, ...reminderMarks(text, { day: day.date, isMonthFirst }, now)];
    const same = JSON.stringify(all);
    if (same === shown.current) return;
    shown.current = same;
    day.editor?.setIntelligenceSentences(all);
  }, [day, closed_at, closure, reading, text, isMonthFirst, now, esConocida]);
  return null;
}
