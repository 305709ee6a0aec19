import { fft, N_ECO } from '../audio/fft';

/** What models of voices hear: how loud each of 80 bands is, a hundred times a second. */

const RATE = 16_000;
const FRAME = 400;
const STEP = 160;
export const BANDS = 80;
const LOWEST_HZ = 20;
/** As many points as these models were trained with. A frame is filled up to twice as many: every second one counts. */
const POINTS = 512;
const SPREAD = N_ECO / POINTS;
const PREEMPHASIS = 0.97;
/** Of samples as whole numbers of 16 bits. */
const SCALE = 32_768;
const SILENCE = 1.1920929e-7;

const WINDOW = Float64Array.from(
  { length: FRAME },
  (_, at) => 0.54 - 0.46 * Math.cos((2 * Math.PI * at) / (FRAME - 1)),
);

const mel = (hz: number) => 1127 * Math.log(1 + hz / 700);

/** The weight of each point in each band: triangles, of one width as the ear has it. */
const TRIANGLES = (() => {
  const lowest = mel(LOWEST_HZ);
  const width = (mel(RATE / 2) - lowest) / (BANDS + 1);
  return Array.from({ length: BANDS }, (_, band) => {
    const middle = lowest + (band + 1) * width;
    return Array.from({ length: POINTS / 2 }, (_, point) => ({
      point,
      weight: 1 - Math.abs(mel((point * RATE) / POINTS) - middle) / width,
    })).filter(({ weight }) => weight > 0);
  });
})();

export interface Features {
  /** Frame after frame, `BANDS` values each. */
  values: Float32Array;
  frames: number;
}

/** Of mono samples at 16 kHz. What all frames have in common, such as the microphone, is taken out. */
export function filterBank(samples: Float32Array): Features {
  const frames = Math.max(0, 1 + Math.floor((samples.length - FRAME) / STEP));
  const values = new Float32Array(frames * BANDS);
  const re = new Float64Array(N_ECO);
  const im = new Float64Array(N_ECO);
  for (let frame = 0; frame < frames; frame++) {
    takeFrame(samples.subarray(frame * STEP, frame * STEP + FRAME), re);
    im.fill(0);
    fft(re, im);
    for (const [band, points] of TRIANGLES.entries()) {
      let energy = 0;
      for (const { point, weight } of points) {
        const at = point * SPREAD;
        energy += weight * ((re[at] ?? 0) ** 2 + (im[at] ?? 0) ** 2);
      }
      values[frame * BANDS + band] = Math.log(Math.max(SILENCE, energy));
    }
  }
  for (let band = 0; band < BANDS; band++) takeOutMean(values, band, frames);
  return { values, frames };
}

function takeFrame(samples: Float32Array, into: Float64Array): void {
  const mean = samples.reduce((sum, sample) => sum + sample, 0) / FRAME;
  into.fill(0);
  let before = (samples[0] ?? 0) - mean;
  for (let at = 0; at < FRAME; at++) {
    const sample = (samples[at] ?? 0) - mean;
    into[at] = SCALE * (sample - PREEMPHASIS * before) * (WINDOW[at] ?? 0);
    before = sample;
  }
}

function takeOutMean(values: Float32Array, band: number, frames: number): void {
  let sum = 0;
  for (let at = band; at < values.length; at += BANDS) sum += values[at] ?? 0;
  for (let at = band; at < values.length; at += BANDS)
    values[at] = (values[at] ?? 0) - sum / frames;
}
