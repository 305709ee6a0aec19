import type { AnnouncedTable } from '../../records/kinds';
import { type DataKind, notifyDataChanged } from '../dataChanged';
import { isOwnEcho, type WorkspaceChange } from '../echo';
import { eventBus, type RowId, type RowsEvent } from '../events';

const QUIET_MS = 400;
/** With this many rows it is cheaper for everybody to reload their whole list. */
const MANY_ROWS = 20;

/** Whom a change of each table concerns: a bus event that names the rows, or a kind of stale lists. */
const TOLD: Record<AnnouncedTable, { event?: RowsEvent; kind?: DataKind }> = {
  knowledge_entities: { event: 'workspace:entities:changed' },
  tasks: { event: 'tasks:updated' },
  documents: { event: 'workspace:documents:changed' },
  meetings: { event: 'workspace:meetings:changed' },
  daily_notes: { event: 'workspace:dailynotes:changed' },
  web_clips: { kind: 'clip' },
  artifacts: { event: 'workspace:artifacts:changed' },
  entity_relations: { event: 'workspace:relations:changed' },
  calendar_events: { event: 'workspace:events:changed' },
  canvases: { kind: 'canvas' },
  document_files: { kind: 'file' },
  tool_sites: { event: 'workspace:tools:changed' },
};

/** What lay in a document that is gone is loose. */
const LIE_IN_DOCUMENTS = ['meetings', 'canvases', 'web_clips', 'document_files', 'artifacts'];

/** Turns the announcements of a workspace into one event of each kind after every burst. */
export function changeCollector(workspaceId: string) {
  const timers = new Map<string, ReturnType<typeof setTimeout>>();
  const rows = new Map<string, Set<RowId> | null>();

  function afterBurst(key: string, send: () => void) {
    clearTimeout(timers.get(key));
    timers.set(key, setTimeout(send, QUIET_MS));
  }

  return function receive(change: WorkspaceChange) {
    const { event, kind } = TOLD[change.tabla as AnnouncedTable] ?? {};
    if ((!event && !kind) || isOwnEcho(change)) return;

    if (kind) afterBurst(`sync:${kind}`, () => notifyDataChanged(kind, workspaceId));
    // An entity that goes, comes back or is merged has its relations with it.
    if (change.tabla === 'knowledge_entities' && change.op !== 'UPDATE') {
      receive({ tabla: 'entity_relations' });
    }
    if (change.tabla === 'documents' && change.op === 'DELETE') {
      for (const tabla of LIE_IN_DOCUMENTS) receive({ tabla });
    }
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
