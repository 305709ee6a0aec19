/**
 * What the desktop application offers the page it embeds. Hosts of different ages offer different
 * operations: test each one before use, and treat a missing one as not offered.
 */
export interface DesktopBridge {
  readonly isDesktop: true;
  readonly appVersion?: string;
  /** Whether leaving the page during a recording asks first. */
  readonly preguntaAntesDeCortarGrabacion?: boolean;

  /** Opens an address in the system browser. */
  openOAuth?(url: string): Promise<void> | void;
  setAuthState?(signedIn: boolean): Promise<void> | void;

  setPomodoroConfig?(config: { focusMin: number; breakMin: number }): Promise<void> | void;
  setPomodoroState?(state: DesktopPomodoroState): Promise<void> | void;

  getUpdateState?(): Promise<DesktopUpdateState | null | undefined>;
  /** Installs the downloaded version and starts the host again. */
  installUpdate?(): Promise<void> | void;

  isFullScreen?(): Promise<boolean>;
  setTitleBarOverlay?(colours: { color: string; symbolColor: string }): Promise<void> | void;

  getAvisoLlamadas?(): Promise<CallNoticeState | null | undefined>;
  setAvisoLlamadas?(avisar: boolean): Promise<CallNoticeState | null | undefined>;

  setRecordingState?(recording: boolean): Promise<void> | void;
  readonly systemAudio?: SystemAudioBridge;
  readonly bubble?: RecordingBubble;
  readonly screenshots?: ScreenshotBridge;
}

export interface DesktopPomodoroState {
  activo: boolean;
  corriendo: boolean;
  pausado: boolean;
  fase: string;
  restanteMs: number;
}

export interface DesktopUpdateDetail {
  version?: string;
  pct?: number;
  url?: string;
  motivo?: string;
}

export interface DesktopUpdateState {
  event: 'update-available' | 'update-downloading' | 'update-ready';
  payload?: DesktopUpdateDetail;
}

export interface CallNoticeState {
  disponible: boolean;
  avisar: boolean;
}

export interface SystemAudioBridge {
  checkPermission?(): Promise<string>;
  start?(): Promise<void>;
  /** Mono samples gathered since the last call. */
  getSamples?(): Promise<ArrayLike<number>>;
  stop?(): Promise<void>;
}

export interface RecordingBubble {
  showBubble?(): Promise<void> | void;
  hideBubble?(): Promise<void> | void;
  setBubbleMode?(source: 'mic' | 'system'): Promise<void> | void;
  setBubbleMicMuted?(muted: boolean): Promise<void> | void;
  setBubbleScreenComp?(on: boolean, sourceName?: string | null): Promise<void> | void;
  setBubbleNotes?(notes: string): Promise<void> | void;
  setBubbleEntities?(entities: readonly unknown[]): Promise<void> | void;
  notifyBubbleScreenshot?(): Promise<void> | void;
}

export interface ScreenSource {
  id: string;
  nombre: string;
  tipo: 'pantalla' | 'ventana';
  miniatura?: string;
  icono?: string;
  app?: string;
  otroEscritorio?: boolean;
  sugerida?: boolean;
}

export interface ScreenshotBridge {
  sources?(): Promise<ScreenSource[]>;
  /** JPEG as base64 text; `perdida` when the chosen source is gone. */
  capture?(sourceId?: string): Promise<string | { base64: string; perdida?: boolean }>;
  miniaturas?(ids: readonly string[]): Promise<Record<string, string>>;
  permisoPantalla?(): Promise<string>;
  abrirPermisos?(): Promise<void> | void;
}

/** Window events that the host sends to the page, each with its `detail`. */
export interface DesktopHostEvents {
  'qv-deep-link': string;
  'qv-tray-pomodoro': 'empezar' | 'pausar' | 'reanudar' | 'terminar';
  'qv-update-available': DesktopUpdateDetail;
  'qv-update-downloading': DesktopUpdateDetail;
  'qv-update-ready': DesktopUpdateDetail;
  'qv-pantalla-completa': boolean;
  'qv-captura': { png: string };
  'qv-start-recap': undefined;
  'qv-stop-recording': undefined;
  'qv-toggle-mic-mute': undefined;
  'qv-toggle-screen-comp': undefined;
  'qv-bubble-notes': string;
}

declare global {
  interface Window {
    quorvanelleDesktop?: DesktopBridge;
    /** Marker of the frameless variant of the host, which has no bridge. */
    quorvanelleFrameless?: unknown;
  }
}

/** The host's bridge, or null in a browser and in the frameless variant of the host. */
export function desktopBridge(): DesktopBridge | null {
  const bridge = typeof window === 'undefined' ? undefined : window.quorvanelleDesktop;
  return bridge?.isDesktop === true ? bridge : null;
}

/** Asks the host for something. When it refuses, doesn't offer it or isn't there, nothing is answered. */
export async function askHost<Answer>(
  ask: (host: DesktopBridge) => Promise<Answer> | Answer,
): Promise<Answer | undefined> {
  const host = desktopBridge();
  try {
    return host ? await ask(host) : undefined;
  } catch {
    return undefined;
  }
}

export function isFramelessHost(): boolean {
  return typeof window !== 'undefined' && Boolean(window.quorvanelleFrameless);
}
