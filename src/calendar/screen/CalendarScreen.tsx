import { useCallback, useEffect, useEffectEvent, useMemo, useState } from 'react';
import { useWindowEvents } from '../../backend/useWindowEvents';
import { traducir } from '../../i18n';
import { useTaskActions } from '../../tasks/elsewhere';
import { dragByTouch } from '../../ui/drag';
import { NoSePudoLeer } from '../../ui/kit';
import { LAYERS } from '../../ui/layers';
import { Spotlight } from '../../ui/Spotlight';
import { isTextEntry } from '../../ui/textEntry';
import {
  CalendarDataContext,
  type CalendarHost,
  CalendarHostContext,
  CalendarNowContext,
  CalendarOverlaysContext,
  CalendarPlaceContext,
  CollectionsContext,
  EventActionsContext,
  LayersContext,
} from '../contexts';
import { useCalendarData } from '../data/useCalendarData';
import { useCollections } from '../data/useCollections';
import { useEventActions } from '../events/useEventActions';
import { DwellHint } from '../gestures/DwellHint';
import { createDragStore, DragContext } from '../gestures/dragState';
import { abandonEventMove } from '../gestures/useEventMove';
import { useEndOfDrags } from '../gestures/useTaskDrops';
import { CalendarMonthView } from '../month/CalendarMonthView';
import { CalendarSidePanel } from '../panel/CalendarSidePanel';
import { PlannerContext } from '../planner/context';
import { PlanificadorSemanal } from '../planner/panel/PlanificadorSemanal';
import { useWeekPlanner } from '../planner/session/useWeekPlanner';
import { CalendarWeekView } from '../week/CalendarWeekView';
import styles from './Calendar.module.css';
import { CalendarOpen } from './CalendarOpen';
import { CalendarSync } from './CalendarSync';
import { useLayers } from './useLayers';
import { useNow } from './useNow';
import { useOverlays } from './useOverlays';
import { usePlace } from './usePlace';

interface CalendarScreenProps extends CalendarHost {
  gotoTarget: { ts: number } | null;
}

/** What the parts of the calendar share is made here, once. */
export function CalendarScreen({ gotoTarget, ...given }: CalendarScreenProps) {
  const { workspaceId, alcance, mayWrite, isWorkspaceRecording, hasIcalToken } = given;
  const { onOpenCalendarSync } = given;
  const onStartRecording = mayWrite ? given.onStartRecording : undefined;
  const host = useMemo(
    () => ({
      workspaceId,
      alcance,
      mayWrite,
      isWorkspaceRecording,
      hasIcalToken,
      onStartRecording,
      onOpenCalendarSync,
    }),
    [
      workspaceId,
      alcance,
      mayWrite,
      isWorkspaceRecording,
      hasIcalToken,
      onStartRecording,
      onOpenCalendarSync,
    ],
  );
  const now = useNow();
  const place = usePlace();
  const layers = useLayers();
  const collections = useCollections(workspaceId);
  const { calendarMonth, calView } = place;
  const data = useCalendarData({
    workspaceId,
    alcance,
    calendarMonth,
    layers,
    mayWrite,
    now,
    collections: collections.collections,
  });
  const overlays = useOverlays();
  const actions = useEventActions({
    workspaceId,
    alcance,
    mostrarCalendario(id) {
      const calendar = collections.collections.find((each) => each.id === id);
      if (id === null && !layers.localVisible) layers.alternar('localVisible');
      if (calendar?.is_visible === false) collections.toggleCollectionVisibility(calendar);
    },
    onUnsaved: overlays.devolver,
  });
  const [drag] = useState(createDragStore);
  const planner = useWeekPlanner({ workspaceId, data, place, now, events: actions, drag });
  const isPlanning = planner.session !== null;
  const [frame, frameRef] = useFrame();
  useEndOfDrags(drag);
  useEffect(() => () => abandonEventMove(drag), [drag]);
  useUndoKey();
  useGoto(gotoTarget, place.irAHora);
  useWindowEvents({ 'qv:cal-set-view': place.setCalView });

  return (
    <CalendarHostContext value={host}>
      <CalendarNowContext value={now}>
        <CalendarPlaceContext value={place}>
          <LayersContext value={layers}>
            <CollectionsContext value={collections}>
              <CalendarDataContext value={data}>
                <EventActionsContext value={actions}>
                  <CalendarOverlaysContext value={overlays.abrir}>
                    <PlannerContext value={planner}>
                      <DragContext value={drag}>
                        <div ref={frameRef} className={styles.frame}>
                          <h1 className={styles.name}>{traducir('Calendar')}</h1>
                          {isPlanning ? <PlanificadorSemanal /> : <CalendarSidePanel />}
                          <div className={styles.screen}>
                            {data.hasFailed && (
                              <NoSePudoLeer
                                texto={traducir('No se pudieron leer los eventos de estos meses.')}
                                onReintentar={data.retry}
                              />
                            )}
                            {calView === 'month' ? <CalendarMonthView /> : <CalendarWeekView />}
                          </div>
                          <CalendarSync />
                        </div>
                        {isPlanning && <Spotlight around={frame} zIndex={LAYERS.railMenu} />}
                        <DwellHint />
                        <CalendarOpen key={overlays.id} {...overlays} />
                      </DragContext>
                    </PlannerContext>
                  </CalendarOverlaysContext>
                </EventActionsContext>
              </CalendarDataContext>
            </CollectionsContext>
          </LayersContext>
        </CalendarPlaceContext>
      </CalendarNowContext>
    </CalendarHostContext>
  );
}

/** The calendar itself, which a finger can drag in. */
function useFrame() {
  const [frame, setFrame] = useState<HTMLDivElement | null>(null);
  const ref = useCallback((element: HTMLDivElement | null) => {
    setFrame(element);
    return dragByTouch(element);
  }, []);
  return [frame, ref] as const;
}

/** Those that have been shown. Whoever comes back to the calendar is led there no more. */
const reached = new WeakSet<object>();

function useGoto(target: { ts: number } | null, irAHora: (moment: Date) => void) {
  const go = useEffectEvent(irAHora);
  useEffect(() => {
    if (!target || reached.has(target) || !Number.isFinite(target.ts)) return;
    reached.add(target);
    go(new Date(target.ts));
  }, [target]);
}

/** Cmd+Z puts back the day of the task that was moved last. In a field or a dialog it is that one's. */
function useUndoKey() {
  const { deshacerFecha } = useTaskActions();
  useEffect(() => {
    const onKeyDown = (event: KeyboardEvent) => {
      const { key, metaKey, ctrlKey, shiftKey, target, defaultPrevented } = event;
      const at = target instanceof Element ? target : null;
      const isElsewhere = isTextEntry(at) || at?.closest('[role="dialog"], [role="menu"]');
      const isUndo = (metaKey || ctrlKey) && !shiftKey && key.toLowerCase() === 'z';
      if (isUndo && !defaultPrevented && !isElsewhere && deshacerFecha()) event.preventDefault();
    };
    window.addEventListener('keydown', onKeyDown);
    return () => window.removeEventListener('keydown', onKeyDown);
  }, [deshacerFecha]);
}
