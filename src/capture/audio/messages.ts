/** What the processors on the audio thread tell the page, each under its `tipo`. */
export type ProcessorReport =
  | ({ tipo: 'nivel'; id: string } & BranchLevel)
  | ({ tipo: 'medicion'; id: string; picoReciente: number } & MeterSnapshot)
  | ({ tipo: 'antieco' } & EchoState)
  | { tipo: 'falla'; id: string; motivo: string };

/** What the page tells them. "chau" ends a processor. */
export type ProcessorCommand = { tipo: 'limpiar'; valor: boolean } | { tipo: 'chau' };

/** How loud a branch is, as the denoiser hears it. */
export interface BranchLevel {
  rms: number;
  piso: number;
  nivelHabla: number;
  snr: number;
  /** The share of cleaned audio in what comes out. */
  mezcla: number;
  vad: number;
}

export interface MeterSnapshot {
  recortes: number;
  muestras: number;
  pico: number;
  rms: number;
}

export interface EchoState {
  detectado: boolean;
  fuerza: number;
  /** Positive when the microphone lags behind the system's sound. */
  retardoMs: number;
  coherencia: number;
  parecido: number;
  porcentajeConEco: number;
  atenuacionDb: number;
}

export interface DenoiserOptions {
  id?: string;
  /** RNNoise, compiled by the page: the audio thread can fetch nothing. */
  modulo?: WebAssembly.Module | null;
  limpiar?: boolean;
}
