/** RNNoise's frame: 10 ms at 48 kHz. */
export const TRAMO = 480;
const FLOAT_BYTES = 4;
const PAGE_BYTES = 65_536;
/** It works on samples of 16 bits. */
const FULL_SCALE = 32_768;

export interface Rnnoise {
  /** One frame. Answers how likely it holds a voice. */
  procesar(entrada: Float32Array, salida: Float32Array): number;
  destruir(): void;
}

/** The module's own names: its build shortened them to a letter. */
interface Exports {
  c: WebAssembly.Memory;
  d(): void;
  f(model: number): number;
  g(bytes: number): number;
  h(state: number): void;
  j(state: number, output: number, input: number): number;
}

export function instanciarRnnoise(modulo: WebAssembly.Module): Rnnoise {
  const imports = {
    a: (bytes: number) => grow(memory, bytes >>> 0),
    b: (to: number, from: number, length: number) => {
      new Uint8Array(memory.buffer).copyWithin(to >>> 0, from >>> 0, (from >>> 0) + (length >>> 0));
    },
  };
  const instance = new WebAssembly.Instance(modulo, { a: imports });
  const own = instance.exports as unknown as Exports;
  const memory = own.c;
  own.d();
  const state = own.f(0);
  const input = own.g(TRAMO * FLOAT_BYTES);
  const output = own.g(TRAMO * FLOAT_BYTES);

  // Memory that grew is another one: the view of it is made anew where it did.
  let view = new Float32Array(memory.buffer);
  const floats = () => {
    if (view.buffer !== memory.buffer) view = new Float32Array(memory.buffer);
    return view;
  };

  return {
    procesar(entrada, salida) {
      const before = floats();
      const from = input / FLOAT_BYTES;
      for (let at = 0; at < TRAMO; at++) before[from + at] = (entrada[at] ?? 0) * FULL_SCALE;
      const voice = own.j(state, output, input);
      const after = floats();
      const to = output / FLOAT_BYTES;
      for (let at = 0; at < TRAMO; at++) salida[at] = (after[to + at] ?? 0) / FULL_SCALE;
      return voice;
    },
    destruir() {
      try {
        own.h(state);
      } catch {}
    },
  };
}

function grow(memory: WebAssembly.Memory, bytes: number): number {
  const missing = Math.ceil((bytes - memory.buffer.byteLength) / PAGE_BYTES);
  try {
    memory.grow(Math.max(1, missing));
    return 1;
  } catch {
    return 0;
  }
}
