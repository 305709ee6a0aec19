import { Search } from 'lucide-react';
import { Fragment, useSyncExternalStore } from 'react';
import { traducir } from '../../i18n';
import { addDays, isoDay } from '../../records/days';
import { IconButton } from '../../ui/Button';
import { isFriday, isWeekend } from '../dates';
import { useTareasDeLaSemana } from '../day/BannerCriticoDeLaSemana';
import { Dia } from '../day/Dia';
import { EsqueletoDeDia } from '../day/EsqueletoDeDia';
import { SeparadorDeFinDeSemana } from '../day/SeparadorDeFinDeSemana';
import { useDailyScreen } from './context';
import styles from './DailyScreen.module.css';
import { useMoreDays } from './useMoreDays';

/** The days, newest first, or the one that is open alone. */
export function ListaDeDias({ onBuscar }: { onBuscar: () => void }) {
  const { workspaceId, store, hideWeekends, focusDate } = useDailyScreen();
  const { days, isLoading, loadingFrom } = useSyncExternalStore(store.subscribe, store.getView);
  const end = useMoreDays(store, days.length, isLoading || loadingFrom !== null);
  const criticas = useTareasDeLaSemana(workspaceId);
  const today = isoDay();

  const focused = days.find(({ date }) => date === focusDate);
  if (focused) return <Dia key={focused.date} day={focused} isFocused criticas={criticas} />;

  // Whoever writes past a Saturday's midnight ends their sentence there.
  const shown = days.filter(
    ({ date, wasTyped }) => !hideWeekends || !isWeekend(date) || date === today || wasTyped,
  );
  return (
    <>
      <div className={styles.title}>
        <h1>{traducir('Agenda')}</h1>
        <IconButton label={traducir('Buscar en todos los días')} onClick={onBuscar}>
          <Search size={17} />
        </IconButton>
      </div>
      {shown.map((day, index) => (
        <Fragment key={day.date}>
          {hideWeekends && index > 0 && isFriday(day.date) && <SeparadorDeFinDeSemana />}
          <Dia day={day} isFocused={false} criticas={criticas} />
        </Fragment>
      ))}
      {days.length === 0 && <Esqueletos from={today} />}
      {loadingFrom && <Esqueletos from={loadingFrom} />}
      <div ref={end} className={styles.end} />
    </>
  );
}

const Esqueletos = ({ from }: { from: string }) =>
  [0, 1, 2, 3, 4].map((ago) => <EsqueletoDeDia key={ago} date={addDays(from, -ago)} />);
