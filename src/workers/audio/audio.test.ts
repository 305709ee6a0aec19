import { readFileSync } from 'node:fs';
import { beforeAll, describe, expect, it, vi } from 'vitest';
import type { DenoiserOptions, ProcessorReport } from '../../capture/audio/messages';
import type { Processor } from './scope';

const BLOCK = 128;

/** The scripts as the audio thread of a context with this rate has them. */
async function onThread(rate: number) {
  const heard: ProcessorReport[] = [];
  const port = { postMessage: (message: ProcessorReport) => heard.push(message) };
  Object.assign(globalThis, {
    sampleRate: rate,
    AudioWorkletProcessor: class {
      port: Partial<MessagePort> & typeof port = port;
    },
    registerProcessor() {},
  });
  vi.resetModules();
  const { Denoise } = await import('./denoise');
  const { Medidor } = await import('./medidor');
  const { SupresorDeEco } = await import('./supresorDeEco');
  return { heard, Denoise, Medidor, SupresorDeEco };
}

function play(processor: Processor, sound: Float32Array): Float32Array {
  const out = new Float32Array(sound.length);
  for (let at = 0; at + BLOCK <= sound.length; at += BLOCK) {
    processor.process([[sound.subarray(at, at + BLOCK)]], [[out.subarray(at, at + BLOCK)]]);
  }
  return out;
}

const noise = (length: number, loud: number, seed = 7) => {
  let state = seed;
  return Float32Array.from({ length }, () => {
    state = (Math.imul(state, 1_664_525) + 1_013_904_223) >>> 0;
    return loud * (state / 2 ** 31 - 1);
  });
};

/** Bursts of a hum, as words come. */
const speech = (length: number, rate: number, loud = 0.3, pitch = 180) => {
  const rough = noise(length, 1, pitch);
  return Float32Array.from({ length }, (_, at) => {
    const second = at / rate;
    const word = Math.max(0, Math.sin(2 * Math.PI * second * (1.3 + pitch / 900)));
    const hum = [1, 2, 3, 5, 8].reduce(
      (sum, tone) => sum + Math.sin(2 * Math.PI * pitch * tone * second) / tone,
      0,
    );
    return loud * word * (0.5 * hum + 0.5 * (rough[at] ?? 0));
  });
};

const rms = (sound: Float32Array) =>
  Math.sqrt(sound.reduce((sum, sample) => sum + sample * sample, 0) / sound.length);

describe('the denoiser', () => {
  let modulo: WebAssembly.Module;
  beforeAll(() => {
    modulo = new WebAssembly.Module(
      readFileSync('node_modules/@jitsi/rnnoise-wasm/dist/rnnoise.wasm'),
    );
  });
  const denoiser = async (rate: number, options: DenoiserOptions) => {
    const thread = await onThread(rate);
    const processor = new thread.Denoise({ processorOptions: { id: 'mic', modulo, ...options } });
    return { ...thread, processor };
  };

  it('takes a steady noise away, once it knows the room', async () => {
    const { heard, processor } = await denoiser(48_000, {});
    const sound = noise(48_000 * 40, 0.002);
    const out = play(processor, sound);
    const end = 48_000 * 39;
    expect(rms(out.subarray(end)) / rms(sound.subarray(end))).toBeLessThan(0.2);
    expect(heard.at(-1)).toMatchObject({ tipo: 'nivel', id: 'mic' });
  });

  it('still knows the room after the microphone was muted', async () => {
    const { processor } = await denoiser(48_000, {});
    const room = noise(48_000 * 40, 0.002);
    play(processor, room);
    play(processor, new Float32Array(48_000 * 5));
    const after = room.subarray(0, 48_000 * 2);
    const out = play(processor, after);
    expect(rms(out.subarray(48_000)) / rms(after.subarray(48_000))).toBeLessThan(0.2);
  });

  it('delays what it doesn’t clean exactly as long', async () => {
    const { processor } = await denoiser(48_000, {});
    processor.port.onmessage?.({ data: { tipo: 'limpiar', valor: false } } as MessageEvent);
    const sound = speech(48_000, 48_000);
    const out = play(processor, sound);
    const first = out.findIndex((sample, at) => at > 0 && sample !== 0);
    const began = sound.findIndex((sample) => sample !== 0);
    const late = first - began;
    expect(late).toBeGreaterThanOrEqual(477);
    expect(out.subarray(late + 5000, late + 6000)).toEqual(sound.subarray(5000, 6000));
  });

  it('lets a branch pass that runs at another rate, and says so', async () => {
    const { heard, processor } = await denoiser(44_100, {});
    const sound = noise(BLOCK * 20, 0.1);
    expect(play(processor, sound)).toEqual(sound);
    const motivo = 'la rama corre a 44100 Hz y RNNoise es a 48000';
    expect(heard).toEqual([{ tipo: 'falla', id: 'mic', motivo }]);
  });
});

it('the meter counts what was cut off', async () => {
  const { heard, Medidor } = await onThread(1024);
  const meter = new Medidor({ processorOptions: { id: 'm' } });
  play(
    meter,
    Float32Array.from({ length: 256 }, (_, at) => [1, -1, 0.999, 0.998][at % 4] ?? 0),
  );
  expect(heard).toMatchObject([
    { tipo: 'medicion', id: 'm', recortes: 192, muestras: 256, pico: 1 },
  ]);
  expect(meter.process([], [[new Float32Array(BLOCK)]])).toBe(true);
  meter.port.onmessage?.({ data: { tipo: 'chau' } } as MessageEvent);
  expect(meter.process([], [[]])).toBe(false);
});

describe('the echo suppressor', () => {
  const RATE = 48_000;
  const LATE = 6656;
  const length = RATE * 12;
  const run = async (mic: Float32Array, ref: Float32Array) => {
    const { SupresorDeEco } = await onThread(RATE);
    const supresor = new SupresorDeEco(RATE);
    const out = new Float32Array(length);
    for (let at = 0; at + BLOCK <= length; at += BLOCK) {
      const block = [at, at + BLOCK] as const;
      supresor.procesar(mic.subarray(...block), ref.subarray(...block), out.subarray(...block));
    }
    return { out, estado: supresor.estado() };
  };

  it('leaves the microphone alone where it hears nothing of the system', async () => {
    const mic = speech(length, RATE, 0.3, 180);
    const { out, estado } = await run(mic, speech(length, RATE, 0.3, 310));
    expect(estado).toMatchObject({ detectado: false, fuerza: 0 });
    for (let at = RATE; at < length - LATE; at += 997) {
      expect(out[at + LATE]).toBeCloseTo(mic[at] ?? 0, 6);
    }
  });

  it('takes out what comes back through the loudspeakers', async () => {
    const ref = speech(length, RATE, 0.4, 220);
    const lag = Math.round(0.05 * RATE);
    const mic = Float32Array.from(ref, (_, at) => 0.4 * (ref[at - lag] ?? 0));
    const { out, estado } = await run(mic, ref);
    expect(estado.detectado).toBe(true);
    expect(Math.abs(estado.retardoMs - 50)).toBeLessThan(12);
    const left = rms(out.subarray(length - 2 * RATE)) / rms(mic.subarray(length - 2 * RATE));
    expect(20 * Math.log10(left)).toBeLessThan(-12);
  });
});
