const FRAME = 480;
/** Far below the quietest speech: what is thrown away is gone for good. */
const SILENT = 0.0008;

/** Whether a window at 16 kHz holds nothing at all. */
export function esVentanaMuda(samples: Float32Array): boolean {
  for (let from = 0; from < samples.length; from += FRAME) {
    const frame = samples.subarray(from, from + FRAME);
    const power = frame.reduce((sum, sample) => sum + sample * sample, 0) / frame.length;
    if (Math.sqrt(power) > SILENT) return false;
  }
  return true;
}
