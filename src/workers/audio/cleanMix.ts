import type { BranchLevel } from '../../capture/audio/messages';
import { type Rnnoise, TRAMO } from './rnnoise';

/** By how many samples RNNoise's output lags behind its input. What isn't cleaned waits as long. */
const RETARDO = 477;

/** From this distance between speech and noise on, cleaning would only take away from the voice. */
const QUIET_ROOM_DB = 18;
const BLEND_DB = 6;
const BLEND_PACE = 0.05;
/** No room is quieter: below it nothing was recorded at all. */
const LEAST_NOISE = 1e-6;

/** Cleans as much as the noise of the branch asks for. */
export class CleanMix {
  private readonly historia = new Float32Array(RETARDO);
  private readonly tramoLimpio = new Float32Array(TRAMO);
  private readonly tramoSeco = new Float32Array(TRAMO);
  private readonly level: BranchLevel = {
    rms: 0,
    piso: 0.0001,
    nivelHabla: 0.0001,
    snr: 0,
    mezcla: 1,
    vad: 0,
  };

  constructor(private readonly rnn: Rnnoise) {}

  /** One frame, cleaned or only as late as if it were. */
  tramo(entrada: Float32Array, salida: Float32Array, limpiar: boolean): void {
    const { level, tramoSeco, tramoLimpio } = this;
    this.alinear(entrada);
    this.medir();
    if (!limpiar) {
      salida.set(tramoSeco);
      level.mezcla = 0;
      return;
    }
    level.vad = this.rnn.procesar(entrada, tramoLimpio);
    level.snr = 20 * Math.log10(level.nivelHabla / Math.max(level.piso, LEAST_NOISE));
    const wanted = Math.max(0, Math.min(1, (QUIET_ROOM_DB - level.snr) / BLEND_DB)) || 0;
    const before = level.mezcla;
    const after = before + (wanted - before) * BLEND_PACE;
    for (let at = 0; at < TRAMO; at++) {
      const clean = before + ((after - before) * at) / TRAMO;
      salida[at] = (tramoLimpio[at] ?? 0) * clean + (tramoSeco[at] ?? 0) * (1 - clean);
    }
    // Numbers next to nothing are slow to reckon with.
    level.mezcla = after < 1e-6 ? 0 : after;
  }

  /** A copy: the level itself goes on changing. */
  nivel(): BranchLevel {
    const { snr } = this.level;
    return { ...this.level, snr: Number.isFinite(snr) ? snr : 0 };
  }

  private alinear(entrada: Float32Array): void {
    this.tramoSeco.set(this.historia);
    this.tramoSeco.set(entrada.subarray(0, TRAMO - RETARDO), RETARDO);
    this.historia.set(entrada.subarray(TRAMO - RETARDO, TRAMO));
  }

  /** The floor settles on the silence between words, the speech level on the words. */
  private medir(): void {
    const { level, tramoSeco } = this;
    let sum = 0;
    for (let at = 0; at < TRAMO; at++) sum += (tramoSeco[at] ?? 0) ** 2;
    const rms = Math.sqrt(sum / TRAMO);
    level.rms = rms;
    // A muted microphone says nothing about the room, and the floor would take hours to come back.
    if (rms > LEAST_NOISE) {
      level.piso =
        rms < level.piso ? 0.9 * level.piso + 0.1 * rms : Math.min(level.piso * 1.0004, rms);
    }
    level.nivelHabla =
      rms > level.nivelHabla ? 0.7 * level.nivelHabla + 0.3 * rms : level.nivelHabla * 0.9995;
  }
}
