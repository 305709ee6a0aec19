import type { Spectra } from './spectra';

export const HISTORIA_REF = 64;
/** By how many frames the microphone is held back: the system's sound may arrive after its own echo. */
export const RETRASO_MIC = 10;
/** Frames of contrary evidence before the delay of an echo that was found changes. */
const ESPERA_PARA_CAMBIAR = 150;

/** Finds how late the system's sound comes back through the microphone, in frames. */
export class DelaySearch {
  retardo = RETRASO_MIC;
  /** For how many frames the delay has been the best one. */
  estable = 0;
  /** How much better it is than any other. */
  parecido = 0;
  private readonly distancia = new Float64Array(HISTORIA_REF).fill(16);
  private dudas = 0;

  constructor(private readonly ref: Spectra) {}

  /** Compares a frame of the microphone with all of the reference. Answers whether the delay changed. */
  buscar(huellaMic: number, isMicActive: boolean, t: number, detectado: boolean): boolean {
    const { distancia, ref } = this;
    const rowOf = (delay: number) => (t + HISTORIA_REF - delay) % HISTORIA_REF;
    if (isMicActive && (ref.activa[rowOf(0)] || ref.activa[rowOf(this.retardo)])) {
      for (let delay = 0; delay < HISTORIA_REF; delay++) {
        const row = rowOf(delay);
        if (!ref.activa[row]) continue;
        const bits = bitsEn((huellaMic ^ (ref.huella[row] as number)) >>> 0);
        const before = distancia[delay] as number;
        distancia[delay] = before + (bits - before) * 0.03;
      }
    }

    let best = 0;
    let sum = 0;
    for (let delay = 0; delay < HISTORIA_REF; delay++) {
      sum += distancia[delay] as number;
      if ((distancia[delay] as number) < (distancia[best] as number)) best = delay;
    }
    const mean = sum / HISTORIA_REF;
    this.parecido = mean > 0 ? (mean - (distancia[best] as number)) / mean : 0;

    const margin = detectado ? 1.5 : 0.4;
    const isOtherBetter =
      best !== this.retardo &&
      (distancia[best] as number) < (distancia[this.retardo] as number) - margin;
    this.dudas = isOtherBetter ? this.dudas + 1 : 0;
    if (isOtherBetter && (!detectado || this.dudas > ESPERA_PARA_CAMBIAR)) {
      this.retardo = best;
      this.estable = 0;
      this.dudas = 0;
      return true;
    }
    if (best === this.retardo) this.estable += 1;
    return false;
  }
}

/** How many bits of a word of 32 are set. */
function bitsEn(n: number): number {
  let v = n - ((n >>> 1) & 0x55555555);
  v = (v & 0x33333333) + ((v >>> 2) & 0x33333333);
  return Math.imul((v + (v >>> 4)) & 0x0f0f0f0f, 0x01010101) >>> 24;
}
