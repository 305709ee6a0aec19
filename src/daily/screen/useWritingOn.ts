import { useEffect } from 'react';
import { traducir } from '../../i18n';
import { isoDay } from '../../records/days';
import { avisar } from '../../ui/kit';
import type { DailyStore } from '../store/DailyStore';
import type { DailyScreenValue } from './context';

/** Whoever has the cursor in a past day when that is closed writes on in today's. */
export function useWritingOn(store: DailyStore, goToDate: DailyScreenValue['goToDate']) {
  useEffect(() => {
    store.onTaken = async (taken) => {
      const today = isoDay();
      if (taken.date === today) {
        taken.writeOn(true);
        avisar(
          traducir('El día de hoy se cerró. Lo que sigas escribiendo se guarda cuando lo reabran.'),
          {
            tipo: 'info',
          },
        );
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
