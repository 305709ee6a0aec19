import type { AnnouncedTable } from '../../records/kinds';
import { isOwnEcho, type WorkspaceChange } from '../echo';
import { eventBus, type RowId, type RowsEvent } from '../events';
import { sendWindowEvent } from '../windowEvents';

const QUIET_MS = 400;
/** With this many rows in one announcement whoever shows some of them reloads what they show. */
const MANY_ROWS = 20;

/** What a change of each table is told by. */
const TOLD: Record<AnnouncedTable, RowsEvent> = {
  knowledge_entities: 'workspace:entities:changed',
  tasks: 'tasks:updated',
  documents: 'workspace:documents:changed',
  meetings: 'workspace:meetings:changed',
  daily_notes: 'workspace:dailynotes:changed',
  web_clips: 'workspace:clips:changed',
  artifacts: 'workspace:artifacts:changed',
  entity_relations: 'workspace:relations:changed',
  calendar_events: 'workspace:events:changed',
  canvases: 'workspace:canvases:changed',
  document_files: 'workspace:files:changed',
  tool_sites: 'workspace:tools:changed',
};

/** With a deleted or merged entity its relations go, and with a series those of its repetitions that were changed. */
const GO_ALONG: Record<string, AnnouncedTable> = {
  knowledge_entities: 'entity_relations',
  calendar_events: 'calendar_events',
};

/** Turns the announcements of a workspace into one event of each kind after every burst. */
export function changeCollector(workspaceId: string) {
  const timers = new Map<string, ReturnType<typeof setTimeout>>();
  const bursts = new Map<string, Burst>();

  function afterBurst(key: string, send: () => void) {
    clearTimeout(timers.get(key));
    timers.set(key, setTimeout(send, QUIET_MS));
  }

  return function receive(change: WorkspaceChange) {
    const event = TOLD[change.tabla as AnnouncedTable];
    if (!event || isOwnEcho(change)) return;

    const tabla = change.op === 'DELETE' && GO_ALONG[change.tabla];
    if (tabla) receive({ tabla });
    const burst = withRows(bursts.get(event), change.filas);
    bursts.set(event, burst);
    afterBurst(event, () => {
      bursts.delete(event);
      const ids = burst.rows && [...burst.rows];
      eventBus.emit(event, { workspaceId, filas: burst.areMany ? null : ids, ids });
      if (change.tabla === 'web_clips') {
        sendWindowEvent('qv:data-changed', { kinds: ['clip'], workspaceId, fromFeed: true });
      }
    });
  };
}

interface Burst {
  /** Null once an announcement left open which rows changed. */
  rows: ReadonlySet<RowId> | null;
  areMany: boolean;
}

const NONE: Burst = { rows: new Set(), areMany: false };

const withRows = ({ rows, areMany } = NONE, more?: RowId[]): Burst => ({
  rows: rows && Array.isArray(more) ? new Set([...rows, ...more]) : null,
  areMany: areMany || (more?.length ?? 0) >= MANY_ROWS,
});
