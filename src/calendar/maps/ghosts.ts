/*
 * Gathers by day what the person's other workspaces hold in a range of days. Events pass through
 * eventsByDate and tasks through dayOf, and both become items of one map, a workspace's events
 * before its tasks. The set of known external ids is carried from one workspace to the next, so
 * the order of the workspaces decides which of them shows a shared event.
 */
import type { CalendarEvent } from '../../records/calendar/event';
import type { RelatedEntities, ScreenTask } from '../../records/task';
import { eventsByDate, type Occurrence } from './events';
import { dayOf } from './tasks';

/** What takes the person's time in another of their workspaces. */
export interface GhostWorkspace {
  wsId: string;
  wsName: string;
  events: readonly CalendarEvent[];
  tasks: readonly ScreenTask[];
}

interface GhostOf {
  wsId: string;
  wsName: string;
  id: string;
  title: string;
  entities: RelatedEntities;
}

export type GhostItem =
  | (GhostOf & { kind: 'event'; event: Occurrence })
  | (GhostOf & { kind: 'task'; dueDate: string | null; urgency: ScreenTask['urgency'] });

export type GhostByDate = ReadonlyMap<string, readonly GhostItem[]>;

/**
 * By day. The same event of a connected calendar may stand in several workspaces: where this one shows it,
 * it is no other.
 */
export function ghostByDate(
  workspaces: readonly GhostWorkspace[],
  own: readonly CalendarEvent[],
  { from, to, today }: { from: string; to: string; today: string },
): GhostByDate {
  // Events without an external id add nothing here and are never taken for duplicates.
  const known = new Set(own.flatMap(({ external_id: id }) => id ?? []));
  const days = new Map<string, GhostItem[]>();
  const put = (day: string, item: GhostItem) => days.set(day, [...(days.get(day) ?? []), item]);
  for (const { wsId, wsName, events, tasks } of workspaces) {
    const busy = events.filter(
      ({ cancelled, planned_by_other: isTheirs, external_id: id }) =>
        !cancelled && !isTheirs && !(id && known.has(id)),
    );
    // Ids are added only after the whole workspace was filtered. Events of one workspace that
    // share an id therefore all stay, and only later workspaces lose them.
    for (const { external_id: id } of busy) if (id) known.add(id);
    for (const [day, occurrences] of eventsByDate(busy, from, to, new Set(), true, true)) {
      for (const event of occurrences) {
        const { id, title, related_entities: entities = {} } = event;
        put(day, { kind: 'event', wsId, wsName, id, title, entities, event });
      }
    }
    for (const task of tasks) {
      const day = dayOf(task, today);
      // ISO days compare correctly as text, and both ends of the range belong to it.
      if (!day || day < from || day > to) continue;
      const { id, title, due_date: dueDate = null, urgency, related_entities } = task;
      const entities = related_entities ?? {};
      put(day, { kind: 'task', wsId, wsName, title, entities, dueDate, urgency, id: String(id) });
    }
  }
  return days;
}
