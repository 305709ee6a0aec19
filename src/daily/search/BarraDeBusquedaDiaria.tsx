import { useQuery } from '@tanstack/react-query';
import { Search } from 'lucide-react';
import { useMemo, useState, useSyncExternalStore } from 'react';
import { searchDailyNotes } from '../../backend/calls/days';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import { shortcutLabel } from '../../platform/detect';
import { Button } from '../../ui/Button';
import { HighlightMatch } from '../../ui/HighlightMatch';
import { SEARCHED_FROM, SearchOverlay } from '../../ui/kit';
import { useSettled } from '../../ui/useSettled';
import { formatDayShort } from '../dates';
import { useDailyScreen } from '../screen/context';
import styles from './BarraDeBusquedaDiaria.module.css';
import { type DayResult, localResults } from './localResults';

const QUIET_MS = 400;

interface BarraDeBusquedaDiariaProps {
  onClose: () => void;
  onBuscarEnVista: () => void;
}

/** Looks through all days: at once through those that are here, then through the others. */
export function BarraDeBusquedaDiaria({ onClose, onBuscarEnVista }: BarraDeBusquedaDiariaProps) {
  const { workspaceId, store, goToDate } = useDailyScreen();
  const { days } = useSyncExternalStore(store.subscribe, store.getView);
  const { getToken } = useAuth();
  const [typed, setTyped] = useState('');
  const query = typed.trim();
  const settled = useSettled(query, QUIET_MS);

  const here = useMemo(
    () =>
      query.length < SEARCHED_FROM
        ? []
        : localResults(
            days.map((day) => day.getView()),
            query,
          ),
    [days, query],
  );
  const excludeDates = days.map(({ date }) => date);
  const {
    data: others = [],
    isFetching,
    isError,
  } = useQuery({
    queryKey: ['search of days', workspaceId, settled, excludeDates.length],
    queryFn: () => searchDailyNotes(workspaceId, settled, getToken(), { excludeDates }),
    enabled: settled.length >= SEARCHED_FROM,
    gcTime: 0,
    retry: false,
  });

  const rowOf = ({ date, snippet, matched_entities = [] }: DayResult) => (
    <button
      key={date}
      type="button"
      className={styles.result}
      onClick={() => {
        onClose();
        void goToDate(date, { expand: true });
      }}
    >
      <strong>{formatDayShort(date)}</strong>
      <span className={styles.snippet}>
        <HighlightMatch text={snippet} query={query} />
      </span>
      {matched_entities.slice(0, 4).map((name) => (
        <span key={name} className={styles.name}>
          <HighlightMatch text={name} query={query} />
        </span>
      ))}
    </button>
  );
  return (
    <SearchOverlay
      value={typed}
      onChange={setTyped}
      onClose={onClose}
      placeholder={traducir('Buscar por texto o etiqueta…')}
      emptyMessage={traducir('Sin resultados para "{{query}}"', { query })}
      error={isError && traducir('No se pudo buscar en los demás días.')}
      loading={isFetching || settled !== query}
      loadingMessage={traducir('Buscando en todos los días…')}
      results={[
        ...here.map(rowOf),
        here.length > 0 && others.length > 0 && (
          <h3 key="more" className={styles.heading}>
            {traducir('Más resultados')}
          </h3>
        ),
        ...others.map(rowOf),
      ].filter(Boolean)}
    >
      <Button
        size="sm"
        variant="quiet"
        icon={<Search size={13} />}
        title={traducir('Buscar en vista actual')}
        onClick={onBuscarEnVista}
      >
        {traducir('Buscar en vista')} {shortcutLabel('F')}
      </Button>
    </SearchOverlay>
  );
}
