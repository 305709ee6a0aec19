/** The id of a changed row: documents, recaps and tasks count, the rest are texts. */
export type RowId = string | number;

/** Addresses and texts hold each id as a text. */
export const rowIdOf = (text: RowId): RowId => Number(text) || text;

/**
 * `filas` are the changed rows; null says that they are many, so that all is to be reloaded. Where it is known which
 * they are, `ids` names them also then: a long list reads these alone.
 */
type RowsChanged = { workspaceId?: string; filas?: RowId[] | null; ids?: RowId[] | null };

/** What the sections tell each other inside the page. */
export type BusEvents = {
  'tasks:updated': RowsChanged;
  'task:status-changed': {
    workspaceId: string;
    taskId: RowId;
    status: string;
    wip_since?: string | null;
  };
  'workspace:entities:changed': RowsChanged;
  'workspace:documents:changed': RowsChanged;
  'workspace:meetings:changed': RowsChanged;
  'workspace:dailynotes:changed': RowsChanged;
  'workspace:relations:changed': RowsChanged;
  'workspace:events:changed': RowsChanged;
  'workspace:artifacts:changed': RowsChanged;
  'workspace:canvases:changed': RowsChanged;
  'workspace:clips:changed': RowsChanged;
  'workspace:files:changed': RowsChanged;
  'workspace:tools:changed': RowsChanged;
  'dailynote:saved': { date: string; workspaceId: string; content: string; source: string };
  'notifications:changed': Record<string, never>;
  'error:show': { id: string; mensaje: string };
  /** What went well, or is only good to know. */
  'notice:show': { id: string; mensaje: string; tipo: 'exito' | 'info'; duracion?: number };
  'undo:show': {
    message: string;
    undoLabel?: string;
    onUndo: () => unknown;
    /** How long the offer stays, in milliseconds; 6,000 when absent. */
    duration?: number;
  };
  'clickup:config-changed': { workspaceId: string };
  'jira:config-changed': { workspaceId: string };
  'openrouter:insufficient_balance': string;
};

/** The events that say which rows of a workspace have changed. */
export type RowsEvent = {
  [Name in keyof BusEvents]: BusEvents[Name] extends { filas?: RowId[] | null } ? Name : never;
}[keyof BusEvents];

type Handler<Name extends keyof BusEvents> = (payload: BusEvents[Name]) => void;
type Handlers = { [Name in keyof BusEvents]?: Set<Handler<Name>> };

const handlers: Handlers = {};

export const eventBus = {
  /** Calls the subscribed handlers at once, in the order in which they subscribed. */
  emit<Name extends keyof BusEvents>(name: Name, payload: BusEvents[Name]) {
    const subscribed = handlers[name];
    if (!subscribed) return;
    for (const handler of [...subscribed]) {
      if (subscribed.has(handler)) handler(payload);
    }
  },

  /** Returns the function that unsubscribes. */
  on<Name extends keyof BusEvents>(name: Name, handler: Handler<Name>): () => void {
    const subscribed: Set<Handler<Name>> = handlers[name] ?? new Set();
    handlers[name] = subscribed as Handlers[Name];
    subscribed.add(handler);
    return () => {
      subscribed.delete(handler);
    };
  },
};

/** Tells the workspace screen when an error means that the AI provider's credit is used up. */
export function emitInsufficientBalance(text: string) {
  if (text.includes('balance') || text.includes('402')) {
    eventBus.emit('openrouter:insufficient_balance', text);
  }
}
