import { useEffect } from 'react';
import { traducir } from '../../i18n';
import { isoDay } from '../../records/days';
import { avisar } from '../../ui/kit';
import type { DailyStore } from '../store/DailyStore';
import type { DailyScreenValue } from './context';

/** Whoever has the cursor in a past day when that is closed writes on in today's. */
export function useWritingOn(store: DailyStore, goToDate: DailyScreenValue['goToDate']) {
  useEffect(() => {
    store.onTaken = async ({ date }) => {
      const today = isoDay();
      if (date === today) {
        avisar(traducir('El día de hoy se cerró. Para seguir escribiendo, reabrilo.'), {
          tipo: 'info',
        });
        return;
      }
      await goToDate(today);
      const day = store.day(today);
      if (!day || day.getView().closed_at) return;
      day.takeKeyboard();
      avisar(traducir('Ese día se cerró. Seguís escribiendo en el de hoy.'), { tipo: 'info' });
    };
    return () => {
      store.onTaken = () => {};
    };
  }, [store, goToDate]);
}
