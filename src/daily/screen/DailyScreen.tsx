import { useMemo, useRef, useState, useSyncExternalStore } from 'react';
import { useWindowEvents } from '../../backend/useWindowEvents';
import { useMayIn, useWorkspace } from '../../backend/workspace';
import { usePanelPlegable } from '../../ui/kit';
import { BannerDeError } from '../day/BannerDeError';
import { AutocompletarNombres } from '../entities/AutocompletarNombres';
import { IntelligencePanel } from '../panel/IntelligencePanel';
import { Buscadores } from '../search/Buscadores';
import { useDailyStore } from '../store/useDailyStore';
import { AlrededorDeLosDias } from './AlrededorDeLosDias';
import { DailyScreenContext, type DailyScreenValue } from './context';
import styles from './DailyScreen.module.css';
import { LineaPorAnotar } from './LineaPorAnotar';
import { ListaDeDias } from './ListaDeDias';
import { useActiveDate } from './useActiveDate';
import { useGoToDate } from './useGoToDate';
import { useHideWeekends } from './useHideWeekends';
import { useInitialDate } from './useInitialDate';
import { useWritingOn } from './useWritingOn';

export interface DailyScreenProps {
  workspaceId: string;
  /** A day to open. */
  initialScrollDate: string | null;
  onInitialScrollConsumed: () => void;
  /** A line for today's note. */
  appendLine: { texto: string; id: number } | null;
  onAppendLineConsumed: () => void;
  onNavigateToAtlasEntity: (name: string) => void;
}

/** The days of one workspace, with what was found in the active one beside them. */
export function DailyScreen({ workspaceId, ...props }: DailyScreenProps) {
  const store = useDailyStore(workspaceId);
  const { days, error } = useSyncExternalStore(store.subscribe, store.getView);
  const frame = useRef<HTMLDivElement>(null);
  const panel = usePanelPlegable('qv_intelligence_collapsed', frame);
  useWindowEvents({
    'qv:daily-show-intelligence': (isShown) => {
      if (panel.cerrada === isShown && (isShown || panel.esAngosto)) panel.alternar();
    },
  });
  const scroller = useRef<HTMLDivElement>(null);
  const hideWeekends = useHideWeekends(workspaceId);
  const { userWorkspaces } = useWorkspace();
  const isMonthFirst =
    userWorkspaces.find(({ id }) => id === workspaceId)?.settings.month_first === true;
  const [isSearching, setSearching] = useState(false);
  const [activeDate, activate] = useActiveDate(days, scroller);
  const { focusDate, goToDate } = useGoToDate(store, activate);
  useWritingOn(store, goToDate);

  const isReadOnly = !useMayIn(workspaceId, 'write');
  const abrirEntidad = props.onNavigateToAtlasEntity;
  const screen = useMemo((): DailyScreenValue => {
    const day = { activeDate, activate, focusDate, goToDate };
    const settings = { hideWeekends, isMonthFirst };
    return { workspaceId, store, isReadOnly, ...settings, abrirEntidad, ...day };
  }, [
    workspaceId,
    store,
    isReadOnly,
    hideWeekends,
    isMonthFirst,
    abrirEntidad,
    activeDate,
    activate,
    focusDate,
    goToDate,
  ]);
  useInitialDate(props.initialScrollDate, props.onInitialScrollConsumed, goToDate);

  return (
    <DailyScreenContext value={screen}>
      <AlrededorDeLosDias>
        <div ref={frame} className={styles.frame}>
          {/* The days never end: whoever goes by the keyboard would not get past them. */}
          <IntelligencePanel panel={panel} />
          <div className={styles.column} data-tour="daily-editor">
            {error && (
              <BannerDeError
                error={error.text}
                onReintentar={error.retry}
                onCerrar={() => store.showError(null)}
              />
            )}
            {props.appendLine && (
              <LineaPorAnotar linea={props.appendLine} onAnotada={props.onAppendLineConsumed} />
            )}
            <Buscadores scope={scroller} isSearching={isSearching} setSearching={setSearching} />
            <div ref={scroller} className={styles.days} data-foco={focusDate !== null || undefined}>
              <ListaDeDias onBuscar={() => setSearching(true)} />
            </div>
            {!isReadOnly && <AutocompletarNombres scope={scroller} />}
          </div>
        </div>
      </AlrededorDeLosDias>
    </DailyScreenContext>
  );
}
