import { fft, N_ECO } from '../../capture/audio/fft';

export const BINS_ECO = N_ECO / 2 + 1;
const BANDAS_ECO = 32;
const SPEECH_HZ = [300, 3400] as const;
const ACTIVE_OVER_FLOOR = 8;
const ACTIVE_ENERGY = 1e-5;

/** The sine window: used before and after, two overlapping halves add up to exactly 1. */
export const ventana = Float64Array.from({ length: N_ECO }, (_, index) =>
  Math.sin((Math.PI * (index + 0.5)) / N_ECO),
);

/** The bins in which people speak: from the first up to, not including, the second. */
export function speechBins(rate: number): [from: number, to: number] {
  const bin = (hertz: number) => (hertz * N_ECO) / rate;
  const [low, high] = SPEECH_HZ;
  return [Math.max(1, Math.floor(bin(low))), Math.min(BINS_ECO - 1, Math.ceil(bin(high)))];
}

/** The last spectra of one signal, each with a fingerprint of a bit a band. */
export class Spectra {
  readonly re: Float64Array;
  readonly im: Float64Array;
  readonly huella: Uint32Array;
  readonly activa: Uint8Array;
  private readonly media = new Float64Array(BANDAS_ECO);
  private piso = 1e-7;
  private readonly workRe = new Float64Array(N_ECO);
  private readonly workIm = new Float64Array(N_ECO);
  private readonly bands: Uint16Array;

  constructor(
    private readonly rows: number,
    private readonly from: number,
    private readonly to: number,
  ) {
    this.re = new Float64Array(rows * BINS_ECO);
    this.im = new Float64Array(rows * BINS_ECO);
    this.huella = new Uint32Array(rows);
    this.activa = new Uint8Array(rows);
    this.bands = limitsOf(from, to);
  }

  /** Stores what a window of samples holds as the frame `t`. */
  guardar(samples: Float64Array, t: number): void {
    const { workRe, workIm, re, im } = this;
    const row = t % this.rows;
    for (let at = 0; at < N_ECO; at++) {
      workRe[at] = (samples[at] as number) * (ventana[at] as number);
      workIm[at] = 0;
    }
    fft(workRe, workIm);
    re.set(workRe.subarray(0, BINS_ECO), row * BINS_ECO);
    im.set(workIm.subarray(0, BINS_ECO), row * BINS_ECO);
    this.huella[row] = this.fingerprint();
    this.activa[row] = this.isActive() ? 1 : 0;
  }

  /** Which bands are louder than they usually are. */
  private fingerprint(): number {
    let bits = 0;
    for (let band = 0; band < BANDAS_ECO; band++) {
      const power = this.power(this.bands[band * 2] as number, this.bands[band * 2 + 1] as number);
      const energy = Math.log(power + 1e-12);
      const usual = this.media[band] as number;
      if (energy > usual) bits |= 1 << band;
      this.media[band] = usual + (energy - usual) * 0.02;
    }
    return bits >>> 0;
  }

  private isActive(): boolean {
    const energy = this.power(this.from, this.to) / (this.to - this.from);
    this.piso = Math.min(energy + 1e-12, this.piso * 1.002 + 1e-12);
    return energy > this.piso * ACTIVE_OVER_FLOOR && energy > ACTIVE_ENERGY;
  }

  private power(from: number, to: number): number {
    let sum = 0;
    for (let bin = from; bin < to; bin++) {
      sum += (this.workRe[bin] as number) ** 2 + (this.workIm[bin] as number) ** 2;
    }
    return sum;
  }
}

function limitsOf(from: number, to: number): Uint16Array {
  const width = (to - from) / BANDAS_ECO;
  const limits = new Uint16Array(BANDAS_ECO * 2);
  for (let band = 0; band < BANDAS_ECO; band++) {
    const start = Math.floor(from + band * width);
    limits[band * 2] = start;
    limits[band * 2 + 1] = Math.max(start + 1, Math.floor(from + (band + 1) * width));
  }
  return limits;
}
