import type { RowId } from '../backend/events';
import type { Flags } from '../backend/flags';

/** What the screen, its bars and its corner notices tell each other. */

export type Seccion =
  | 'workstreams'
  | 'dailynotes'
  | 'transcriber'
  | 'docs'
  | 'tasks'
  | 'calendar'
  | 'canvas'
  | 'files'
  | 'clips'
  | 'status';

/** The two views that the section "status" has. */
export type SubDeStatus = 'atlas' | 'momentum';
export type VistaDeAtlas = 'atlas' | 'yo' | 'grafo';

/** A wish for a view of the atlas; `n`, the current time, makes a repeated wish a new one. */
export interface PedidoDeAtlas {
  /** "ficha" is the page of whoever is open, in place of the graph. */
  que: 'lista' | 'yo' | 'grafo' | 'ficha';
  n: number;
}

/** The menus that open under the pointer in the top bar and the rail, one at a time. */
export interface MenusAlPasar {
  /** The entry whose menu is open. */
  abierto: string | null;
  setAbierto(clave: string | null): void;
  entrar(clave: string): void;
  /** Closes shortly, unless something is entered again. */
  salir(): void;
  cerrar(): void;
  /** Ref for an entry's element, and under its key followed by ":menu" for its panel. */
  registrar(clave: string): (elemento: HTMLElement | null) => void;
  isTouch: boolean;
}

/** What the section tabs and the rail are given. */
export interface NavegacionProps {
  veWorkstreams: boolean;
  activeTab: Seccion;
  setActiveTab(seccion: Seccion): void;
  pulseSubtab: SubDeStatus;
  setPulseSubtab(sub: SubDeStatus): void;
  atlasVista: VistaDeAtlas;
  setAtlasPedido(pedido: PedidoDeAtlas): void;
  flags: Flags;
  cmdHeld: boolean;
  menus: MenusAlPasar;
}

/** Where the window's own controls sit, and the room they need in the top bar. */
export interface MarcoDeVentana {
  isWCO: boolean;
  wcoX: number;
  wcoHeight: number;
  wcoRightInset: number;
  esVarianteSinMarco: boolean;
  controlsLeft: boolean;
  isMacDesktop: boolean;
  isWinDesktop: boolean;
  esPuenteEnMac: boolean;
  anularDespejeDelShell: boolean;
  pantallaCompleta: boolean;
  controlesEnLaBarra: boolean;
}

/** Asks for a recording, from a document or a calendar event if it belongs to one. */
export interface PedidoDeGrabacion {
  parentDocumentId?: RowId | null;
  evento?: unknown;
  autoStart?: boolean;
}

/** The desktop recorder: it goes on while minimised and while sections change. */
export interface EstadoDeGrabacion {
  active: boolean;
  minimized: boolean;
  recording: boolean;
  /** What the recorder tells while it records. */
  aviso: string | null;
  parentDocId: RowId | null;
  meetingId: RowId | null;
  evento: unknown;
  autoStart: boolean;
}

/** The notice of a task or document that the palette is creating. */
export interface TrabajoRapido {
  status: 'generating' | 'done' | 'error';
  label: string;
  doneLabel?: string;
}
