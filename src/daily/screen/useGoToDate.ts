import { useCallback, useState } from 'react';
import { useWindowEvents } from '../../backend/useWindowEvents';
import { traducir } from '../../i18n';
import { isoDay } from '../../records/days';
import { useClosedByBack } from '../../ui/kit';
import type { DailyStore } from '../store/DailyStore';
import type { DailyScreenValue } from './context';

/** Which day is open alone, if any, and the way to a day. */
export function useGoToDate(
  store: DailyStore,
  activate: (date: string) => void,
): Pick<DailyScreenValue, 'focusDate' | 'goToDate'> {
  const [focusDate, setFocusDate] = useState<string | null>(null);
  const goToDate = useCallback<DailyScreenValue['goToDate']>(
    async (date, { expand = false } = {}) => {
      if (date > isoDay()) return store.showError(traducir('Ese día todavía no llegó.'));
      store.showError(null);
      try {
        const day = await store.loadDay(date);
        activate(date);
        setFocusDate(expand ? date : null);
        // The list is drawn by then, with a day that was just loaded.
        if (!expand) setTimeout(() => day.element?.scrollIntoView({ behavior: 'smooth' }), 100);
      } catch {
        store.showError(traducir('No se pudo abrir ese día.'), () => goToDate(date, { expand }));
      }
    },
    [store, activate],
  );
  useClosedByBack(focusDate !== null, () => focusDate && void goToDate(focusDate));
  useWindowEvents({
    'qv:section-chosen': ({ seccion }) => {
      if (seccion === 'dailynotes') setFocusDate(null);
    },
  });
  return { focusDate, goToDate };
}
