import type { EditorView } from 'prosemirror-view';
import type { DesktopHostEvents } from '../platform/desktopBridge';
import type { PlannerPrefs } from '../records/profile';
import type { SpeakerCentroid } from '../records/voice';
import type { RowId } from './events';

export type DataKind = 'document' | 'canvas' | 'meeting' | 'file' | 'clip' | 'artifact' | 'entity';

/** Says which lists are stale. Without a workspace, those of every workspace. */
export type DataChangedDetail = {
  kinds: DataKind[];
  workspaceId?: string;
  /** Somebody else changed it. The lists themselves have heard of that by their event, with the rows. */
  fromFeed?: true;
};

/** The kinds of items that have a place in the address of the workspace screen. */
export type NavItem = 'recap' | 'doc' | 'clip' | 'entidad' | 'workstream' | 'canvas';

/** What sections tell that they have open: among documents also a tab of anything else. */
export type OpenItem = NavItem | 'tab';

type OfWorkspace = { workspaceId?: string | null };
type OneDay = { workspaceId: string; date: string };

/** A mark of a note's line that is pointed at. */
export type MarcaSenalada = {
  el: Element;
  cls: 'T' | 'D' | 'M' | 'R';
  /** Which one of its class it is in the note. */
  num: number;
  /** What the line says. */
  texto: string;
  /** What the mark shows, and what the line itself is known to be. */
  estado?: string | null;
  estadoDeLinea?: string | null;
  /** The class was written in the note. */
  declarado?: boolean;
  /** Why it is ambiguous or urgent. */
  motivo?: string | null;
  /** The day of the note, for a mark that is drawn outside of it. */
  fecha?: string;
  /** Its place, for one inside a text. */
  view?: EditorView;
  getPos?: () => number | undefined;
  /** It was pressed: its card needn't wait. */
  inmediato?: boolean;
};

type Handwritten = { name?: string; mode: string };

/**
 * Every window event of the application, with its detail. Its own begin with "qv:", those of
 * the desktop host with "qv-". A section opens an item of another one by sending its event.
 */
export type WindowEvents = {
  // Session and data
  'qv:token-renovado': string;
  /** The server refused this page's session, which was ended in another tab. */
  'qv:sesion-terminada': undefined;
  /** The server refused the session in a call. Whether it is over, a renewal tells. */
  'qv:sesion-rechazada': undefined;
  /** The server is within reach again: it restarted, or the device slept or had no network. */
  'qv:servidor-de-vuelta': undefined;
  'qv:data-changed': DataChangedDetail;
  'qv:consent-open': undefined;
  'qv:documents-updated': OfWorkspace;
  'qv:files-updated': OfWorkspace;
  'qv:artifacts-updated': undefined;
  'qv:calendars-changed': { sync?: boolean } | undefined;
  'qv:ghost-tasks-changed': undefined;
  /**
   * A day is about to be closed. An open editor of it hands over the saving of what was typed, and
   * takes no more input until one of the next two.
   */
  'qv:day-closing': OneDay & { esperar: (guardado: Promise<unknown>) => void };
  'qv:day-closed': OneDay;
  'qv:day-left-open': OneDay;
  'qv:intel-ignored-changed': OneDay;
  'qv:hide-weekends-changed': { workspaceId?: string; enabled: boolean };
  'qv:planner-prefs': PlannerPrefs;
  'qv:huella-de-voz': undefined;
  'qv:image-cropped': {
    workspaceId: string;
    fileId: RowId;
    fromUrls: string[];
    toUrl: string;
  };

  // Where to go
  /** Somebody went to a section by its name, perhaps to the one that they were in. */
  'qv:section-chosen': { seccion: string };
  'qv:ir-a-seccion': { seccion: string; sub?: string };
  'qv:abrir-en-workspace': { ws: string | null; evento: string; detail?: unknown };
  'qv:abrir-en-atlas': { nombre: string };
  'qv:abrir-workstream': { id: string };
  'qv:goto-calendar': { ts: number };
  'qv:goto-recap': { id: RowId | null };
  'qv:goto-task': { id: RowId | null; editar?: boolean };
  'qv:highlight-task': { taskId: RowId; id?: RowId; editar?: boolean };
  /** Somebody elsewhere wants to write a task. */
  'qv:nueva-tarea': undefined;
  'qv:open-daily': { date: string };
  'qv:open-digest': { id: RowId; ws?: string | null };
  'qv:open-clip': { id: RowId | null };
  'qv:open-artifact': { id: RowId | null };
  'qv:chat-open-document': { id: RowId | null };
  'qv:chat-open-recap': { id: RowId | null };
  'qv:chat-open-task': { id: RowId | null };
  /** A reference in a text was pressed on a telephone, whose shell may want to know. */
  'qv:mobile-open-item': { kind: string; id: RowId; title?: string };
  'qv:nav-item': { tipo: OpenItem; valor: RowId | null };
  'qv:nav-cerrar-item': { tipo: NavItem };

  // Tabs of the documents section
  'qv:open-document': { documentId: RowId };
  'qv:open-canvas': { canvasId: RowId };
  'qv:open-recap': { recapId: RowId };
  'qv:open-file': { fileId?: RowId; url?: string; name?: string; mime?: string };
  'qv:open-handwritten': undefined;

  // Recaps
  'qv:meeting-created': { id: RowId };
  'qv:meeting-saved': undefined;
  'qv:meeting-moved': { id: RowId; to: string };
  'qv:select-meeting': { id: RowId };
  'qv:recaps-count': { count: number };
  /** Who speaks in a recording, by their voices. */
  'qv:recap-voiceprints': {
    meetingId: RowId;
    speakers: readonly SpeakerCentroid[];
    numSpeakers: number;
  };

  // Jobs whose progress the workspace screen shows
  'qv:summary-start': { meetingId: RowId; meetingName?: string };
  /** With the name that the recap has by then, where that may be another one. */
  'qv:summary-done': { meetingId: RowId; meetingName?: string };
  'qv:summary-error': { meetingId: RowId };
  /** The last words of a recording come after its recorder was closed. Without a recap nobody wants them. */
  'qv:transcript-start': { recording: string; meetingName: string };
  'qv:transcript-done': {
    recording: string;
    meetingId: RowId | null;
    /** When its page went away in the middle of it, if it did. */
    brokeOffAt?: number | null;
  };
  'qv:transcript-error': { recording: string };
  'qv:doc-gen-start': { documentId: RowId; documentName?: string };
  'qv:doc-gen-done': { documentId: RowId; documentName?: string };
  'qv:doc-gen-error': { documentId: RowId; message?: string };
  'qv:handwritten-start': Handwritten;
  /** `withoutWords` says why the document has its picture alone. */
  'qv:handwritten-done': Handwritten & { withoutWords?: string | undefined };
  'qv:handwritten-error': Handwritten & { message: string };
  'qv:handwritten-result': { mode: string; doc?: { id: RowId }; parentDocId?: RowId | null };

  /** An address of the workspace, such as a notice leads to. The page goes there without loading anew. */
  'qv:abrir-enlace': { url: string };

  // Settings, sharing, tour
  'qv:open-workspace-settings': { tab?: string; view?: string | null } | undefined;
  'qv:open-user-settings': { tab?: string } | undefined;
  'qv:abrir-mi-voz': undefined;
  /** After a recording, to a person who hasn't enrolled their voice. */
  'qv:oferta-mi-voz': undefined;
  'qv:abrir-teams': { teamId?: string; pestania?: string } | undefined;
  'qv:teams-cerrado': undefined;
  'qv:compartidos-visto': undefined;
  /** With `offer` the person is asked first. */
  'qv:start-onboarding-tour': { offer?: true } | undefined;
  /** Whether one has to see what was found in a day. Where that covers the day it is folded again. */
  'qv:daily-show-intelligence': boolean;

  // Tasks and calendar
  'qv:tasks-set-view': string | null;
  'qv:cal-set-view': 'week' | 'month';
  'qv:cal-show-undated': undefined;
  'qv:cierre-tope': { col?: string; id: string };
  'qv:tablero-compartido': { boardId: string };
  'qv:conectar-identidad': { herramienta: string };
  'qv:tarea-externa-rechazada': { code: string; mensaje: string };
  'clickup-sync-complete': undefined;
  'jira-sync-complete': undefined;

  // Editor
  'qv:marca-pasar': MarcaSenalada;
  'qv:marca-salir': { el: Element };
  'qv:entity-autocomplete-show': { id: string };
} & DesktopHostEvents;

type DetailArgument<Detail> = undefined extends Detail ? [detail?: Detail] : [detail: Detail];

/** Listeners run before this returns. Where there is no window, nothing happens. */
export function sendWindowEvent<Name extends keyof WindowEvents>(
  name: Name,
  ...[detail]: DetailArgument<WindowEvents[Name]>
) {
  if (typeof window === 'undefined') return;
  window.dispatchEvent(new CustomEvent(name, { detail }));
}

/** Returns the function that stops listening. */
export function onWindowEvent<Name extends keyof WindowEvents>(
  name: Name,
  handler: (detail: WindowEvents[Name]) => void,
): () => void {
  if (typeof window === 'undefined') return () => {};
  const listener = (event: Event) => handler((event as CustomEvent<WindowEvents[Name]>).detail);
  window.addEventListener(name, listener);
  return () => window.removeEventListener(name, listener);
}
