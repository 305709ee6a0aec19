import { type DataKind, notifyDataChanged } from '../dataChanged';
import { isOwnEcho, type WorkspaceChange } from '../echo';
import { eventBus, type RowId } from '../events';

const QUIET_MS = 400;
/** With this many rows it is cheaper for everybody to reload their whole list. */
const MANY_ROWS = 20;

type RowsEvent =
  | 'workspace:entities:changed'
  | 'tasks:updated'
  | 'workspace:documents:changed'
  | 'workspace:meetings:changed'
  | 'workspace:dailynotes:changed';

const EVENTS = new Map<string, RowsEvent>([
  ['knowledge_entities', 'workspace:entities:changed'],
  ['tasks', 'tasks:updated'],
  ['documents', 'workspace:documents:changed'],
  ['meetings', 'workspace:meetings:changed'],
  ['daily_notes', 'workspace:dailynotes:changed'],
]);

const KINDS = new Map<string, DataKind>([['web_clips', 'clip']]);

/** Turns the announcements of a workspace into one event of each kind after every burst. */
export function changeCollector(workspaceId: string) {
  const timers = new Map<string, ReturnType<typeof setTimeout>>();
  const rows = new Map<string, Set<RowId> | null>();

  function afterBurst(key: string, send: () => void) {
    clearTimeout(timers.get(key));
    timers.set(key, setTimeout(send, QUIET_MS));
  }

  return function receive(change: WorkspaceChange) {
    const event = EVENTS.get(change.tabla);
    const kind = KINDS.get(change.tabla);
    if ((!event && !kind) || isOwnEcho(change)) return;

    if (kind) afterBurst(`sync:${kind}`, () => notifyDataChanged(kind, workspaceId));
    if (!event) return;
    rows.set(event, withRows(rows.get(event), change.filas));
    afterBurst(event, () => {
      const changed = rows.get(event);
      rows.delete(event);
      eventBus.emit(event, { workspaceId, filas: changed ? [...changed] : null });
    });
  };
}

/** The rows of a burst so far, or null once an announcement left open which rows changed. */
function withRows(soFar: Set<RowId> | null | undefined, more?: RowId[]): Set<RowId> | null {
  if (soFar === null || !Array.isArray(more) || more.length >= MANY_ROWS) return null;
  return new Set([...(soFar ?? []), ...more]);
}
