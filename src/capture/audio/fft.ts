export const N_ECO = 1024;
const HALF = N_ECO / 2;
const BITS = 10;

const angle = (index: number) => (2 * Math.PI * index) / N_ECO;
const cos = Float64Array.from({ length: HALF }, (_, index) => Math.cos(angle(index)));
const sin = Float64Array.from({ length: HALF }, (_, index) => -Math.sin(angle(index)));
const inv = Uint16Array.from({ length: N_ECO }, (_, index) => {
  let reversed = 0;
  for (let bit = 0; bit < BITS; bit++) reversed |= ((index >> bit) & 1) << (BITS - 1 - bit);
  return reversed;
});

/** In place, of 1024 points. The inverse one divides by their number. */
export function fft(re: Float64Array, im: Float64Array, inversa = false): void {
  reorder(re);
  reorder(im);
  const direction = inversa ? -1 : 1;
  for (let size = 2; size <= N_ECO; size *= 2) {
    const middle = size / 2;
    const step = N_ECO / size;
    for (let start = 0; start < N_ECO; start += size) {
      for (let k = 0; k < middle; k++) {
        const c = cos[k * step] as number;
        const s = direction * (sin[k * step] as number);
        const a = start + k;
        const b = a + middle;
        const bRe = re[b] as number;
        const bIm = im[b] as number;
        const turnedRe = bRe * c - bIm * s;
        const turnedIm = bRe * s + bIm * c;
        const aRe = re[a] as number;
        const aIm = im[a] as number;
        re[b] = aRe - turnedRe;
        im[b] = aIm - turnedIm;
        re[a] = aRe + turnedRe;
        im[a] = aIm + turnedIm;
      }
    }
  }
  if (!inversa) return;
  for (let index = 0; index < N_ECO; index++) {
    re[index] = (re[index] as number) / N_ECO;
    im[index] = (im[index] as number) / N_ECO;
  }
}

function reorder(values: Float64Array): void {
  for (let index = 0; index < N_ECO; index++) {
    const other = inv[index] as number;
    if (other <= index) continue;
    const value = values[index] as number;
    values[index] = values[other] as number;
    values[other] = value;
  }
}
