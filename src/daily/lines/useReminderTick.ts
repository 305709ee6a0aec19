import { useEffect, useState } from 'react';
import { instanteDeRecordatorio, leerRecordatorios } from '../../records/lines/reminders';
import { useDailyScreen } from '../screen/context';

/** Timers don't wait longer than this. */
const LONGEST_WAIT = 2 ** 31 - 1;

/** A moment after which no reminder of that text has rung: whoever shows it is drawn again when one does. */
export function useReminderTick(text: string, date: string): number {
  const { isMonthFirst } = useDailyScreen();
  const [now, setNow] = useState(Date.now);
  useEffect(() => {
    const later = leerRecordatorios(text)
      .map((reminder) => instanteDeRecordatorio(reminder, { day: date, isMonthFirst }) ?? 0)
      .filter((at) => at > now);
    if (later.length === 0) return;
    const wait = Math.min(LONGEST_WAIT, Math.max(0, Math.min(...later) - Date.now()));
    const timer = setTimeout(() => setNow(Date.now()), wait);
    return () => clearTimeout(timer);
  }, [text, date, isMonthFirst, now]);
  return now;
}
