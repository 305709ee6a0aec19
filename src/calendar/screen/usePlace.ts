import { useMemo, useState } from 'react';
import { readText, writeText } from '../../platform/storage';
import { isoDay } from '../../records/days';
import { mondayOf, monthOf } from '../days';

export type CalView = 'week' | 'month';

interface Shown {
  calView: CalView;
  /** By its first day. In the week view it is that of the week: what is read goes with it. */
  calendarMonth: string;
  /** By its Monday. */
  calendarWeek: string;
  calendarSelectedDay: string;
  /** The hour at the top of the week. A new one scrolls there. */
  topHour: { hour: number };
}

interface Ways {
  setCalendarMonth: (month: string) => void;
  setCalendarWeek: (monday: string) => void;
  setCalendarSelectedDay: (day: string) => void;
  /** Shows a day, in whatever view is open. */
  irADia: (day: string) => void;
  irAHora: (moment: Date) => void;
  /** As the person chose it, which is remembered. */
  handleSwitchView: (view: CalView) => void;
  /** Where something else asks for a view. */
  setCalView: (view: CalView) => void;
}

export type CalendarPlace = Shown & Ways;

const VIEW_KEY = 'qv_cal_view';
const MORNING = 7;

/** Which days are on the screen. */
export function usePlace(): CalendarPlace {
  const [shown, setShown] = useState<Shown>(() => {
    const today = isoDay();
    return {
      calView: readText(VIEW_KEY) === 'month' ? 'month' : 'week',
      ...placeOf(today),
      calendarSelectedDay: today,
      topHour: { hour: MORNING },
    };
  });
  const ways = useMemo((): Ways => {
    const go = (to: Partial<Shown>) => setShown((now) => ({ ...now, ...to }));
    const irADia = (day: string) => go({ ...placeOf(day), calendarSelectedDay: day });
    return {
      irADia,
      setCalendarMonth: (calendarMonth) => go({ calendarMonth }),
      setCalendarWeek: (monday) => go(placeOf(monday)),
      setCalendarSelectedDay: (calendarSelectedDay) => go({ calendarSelectedDay }),
      setCalView: (calView) => go({ calView, topHour: { hour: MORNING } }),
      irAHora(moment) {
        writeText(VIEW_KEY, 'week');
        irADia(isoDay(moment));
        go({ calView: 'week', topHour: { hour: Math.max(0, moment.getHours() - 1) } });
      },
      handleSwitchView(calView) {
        writeText(VIEW_KEY, calView);
        setShown((now) => ({
          ...now,
          ...(calView === 'week'
            ? placeOf(now.calendarSelectedDay)
            : { calendarMonth: monthOf(now.calendarWeek) }),
          calView,
          topHour: { hour: MORNING },
        }));
      },
    };
  }, []);
  return useMemo(() => ({ ...shown, ...ways }), [shown, ways]);
}

const placeOf = (day: string) => ({ calendarMonth: monthOf(day), calendarWeek: mondayOf(day) });
