/*
 * Draws one day of the week view as 24 hour cells with layers over them, and turns a click on a
 * bare cell into a quick event. Timed events, ghosts and the event being dragged become one list
 * of items, which are laid out in columns together and then rendered as blocks. The drag state
 * says what hovers over the day and what moves in it. An open planner session hides the pomodoros
 * and recaps, shows the planner's zones and proposals instead, and stops clicks from making
 * events.
 */
import { Fragment, type MouseEvent } from 'react';
import {
  useCalendarData,
  useCalendarHost,
  useCalendarNow,
  useCalendarOverlays,
  useCalendarPlace,
  useLayersShown,
} from '../contexts';
import { type EventMove, keyOf, useDrag } from '../gestures/dragState';
import { useTaskDrops } from '../gestures/useTaskDrops';
import type { Occurrence } from '../maps/events';
import type { GhostItem } from '../maps/ghosts';
import { nombreDelDia } from '../names';
import { usePlanner } from '../planner/context';
import { PlannerZones, ProposedBlocks } from '../planner/grid/PlannerMarks';
import { aHora } from '../planner/minutes';
import { columnasDeSolapados, geometriaDeColumna } from './columns';
import { GhostBlock } from './GhostBlock';
import { heightOf } from './geometry';
import { DropPreviewBox, NowLine, PomodoroRail, RecapMarkers } from './marks';
import { RecordButton, useCanRecord } from './RecordButton';
import styles from './Week.module.css';
import { WeekEventBlock } from './WeekEventBlock';

const HOURS = Array.from({ length: 24 }, (_, hour) => hour);

/** A day hour by hour: what takes its time side by side, with the marks of what was done over it. */
export function WeekDayColumn({ day }: { day: string }) {
  const { mayWrite } = useCalendarHost();
  const { recapsByDate, pomosByDate } = useCalendarData();
  const { recapsVisible, pomosVisible } = useLayersShown();
  const { setCalendarSelectedDay } = useCalendarPlace();
  const { eventoRapido } = useCalendarOverlays();
  const { today, minutes } = useCalendarNow();
  const isOver = useDrag(({ overDay }) => overDay === day);
  const preview = useDrag(({ dropPreview }) => (dropPreview?.dateStr === day ? dropPreview : null));
  const isPlanning = usePlanner().session !== null;
  const drops = useTaskDrops();

  // Clicks on blocks and their buttons bubble up to here as well. They are told apart by their
  // target: a bare cell carries `data-hora`, an event block doesn't, and an icon is an SVG
  // element, so not an `HTMLElement`.
  const onClick = ({ target, clientX: x, clientY: y }: MouseEvent) => {
    const hour = target instanceof HTMLElement ? target.dataset.hora : undefined;
    if (hour === undefined) return;
    setCalendarSelectedDay(day);
    // The day is selected before this check, so that someone who can't write still gets the
    // selection.
    if (!mayWrite || isPlanning) return;
    // The cell of hour 14 gives 840 to 900, and that of hour 23 ends at 1440.
    const start = Number(hour) * 60;
    const initialTime = { startTime: aHora(start), endTime: aHora(start + 60) };
    eventoRapido({ dateStr: day, clickPos: { x, y }, initialTime });
  };
  return (
    // biome-ignore lint/a11y/useSemanticElements: a day is no part of a form.
    // biome-ignore lint/a11y/useKeyWithClickEvents: the buttons of the day do the same.
    <div
      role="group"
      aria-label={nombreDelDia(day)}
      className={styles.column}
      data-dia={day}
      data-hoy={day === today ? '' : undefined}
      data-sobre={isOver ? '' : undefined}
      onClick={onClick}
      {...drops.hours(day)}
    >
      {HOURS.map((hour) => (
        <div key={hour} className={styles.hour} data-hora={hour} />
      ))}
      {isPlanning && <PlannerZones />}
      {pomosVisible && !isPlanning && <PomodoroRail marks={pomosByDate.get(day)} />}
      <TimedItems day={day} />
      {day === today && <NowLine top={heightOf(minutes)} />}
      {preview && <DropPreviewBox {...preview} />}
      {isPlanning && <ProposedBlocks day={day} />}
      {recapsVisible && !isPlanning && <RecapMarkers markers={recapsByDate.get(day)} />}
    </div>
  );
}

/**
 * Either an event or a ghost. Each side declares the other's field as undefined, so that testing
 * `item.ghost` is enough to narrow the type.
 */
type Item = { sMin: number; eMin: number } & (
  | { event: Occurrence; ghost?: undefined }
  | { ghost: GhostItem; event?: undefined }
);

function TimedItems({ day }: { day: string }) {
  const { eventsByDate, ghostByDate } = useCalendarData();
  const events = eventsByDate.get(day);
  // A drag counts here if it hovers over this day or its event belongs to it. Any other column
  // gets null and lays out its items as if nothing moved.
  const move = useDrag(({ evMove }) => (evMove && concerns(evMove, day, events) ? evMove : null));
  // The dragged event leaves its old hours and comes back at the new ones, on the day it hovers
  // over, so its neighbours already make room for it.
  const items = [
    ...(events ?? []).flatMap((event) => itemOf(event, move)),
    ...(move?.dateStr === day ? [movedItem(move)] : []),
    ...(ghostByDate.get(day) ?? []).flatMap((ghost): Item | [] =>
      ghost.kind === 'event' && !ghost.event.all_day
        ? { ghost, sMin: ghost.event._from, eMin: ghost.event._to }
        : [],
    ),
  ];
  const canRecord = useCanRecord(day);
  // Places come back in the order of `items`, not of time, which is why the index below finds the
  // right one.
  const places = columnasDeSolapados(items);
  return items.map((item, index) => {
    const { sMin, eMin } = item;
    // Only the drawn height has a minimum: 15 minutes would be 16 pixels and get 18. The columns
    // are worked out from the true minutes.
    const place = {
      top: heightOf(sMin),
      height: Math.max(heightOf(eMin - sMin), SHORTEST),
      ...geometriaDeColumna(places[index] ?? { col: 0, cols: 1 }),
    };
    if (item.ghost) {
      return (
        <GhostBlock key={`${item.ghost.wsId} ${item.ghost.id}`} place={place} item={item.ghost} />
      );
    }
    const { event } = item;
    const key = keyOf(event);
    const isMoving = move?.key === key && move.dateStr === day;
    const isRecordable = !isMoving && canRecord(event);
    return (
      <Fragment key={key}>
        <WeekEventBlock
          day={day}
          place={place}
          event={event}
          isMoving={isMoving}
          isRecordable={isRecordable}
        />
        {isRecordable && <RecordButton day={day} event={event} place={place} />}
      </Fragment>
    );
  });
}

/**
 * In pixels.
 */
const SHORTEST = 18;

const concerns = (
  { key, dateStr }: EventMove,
  day: string,
  events: readonly Occurrence[] | undefined,
) => dateStr === day || events?.some((event) => keyOf(event) === key);

/**
 * The empty array makes `flatMap` drop the event. All-day events have no place among the hours,
 * and the dragged one is added by `movedItem`.
 */
const itemOf = (event: Occurrence, move: EventMove | null): Item | [] =>
  event.all_day || keyOf(event) === move?.key ? [] : { event, sMin: event._from, eMin: event._to };

/**
 * The copy's own minutes are replaced too, since the block writes its hours from them: a start of
 * 540 with 90 minutes reads as 540 to 630.
 */
function movedItem({ ev, startMin, durMin }: EventMove): Item {
  const end = startMin + durMin;
  return { event: { ...ev, _from: startMin, _to: end }, sMin: startMin, eMin: end };
}
