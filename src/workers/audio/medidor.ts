import type { ProcessorCommand } from '../../capture/audio/messages';
import { report } from './port';
import { AudioWorkletProcessor, type Blocks, type Processor, sampleRate } from './scope';

/** As loud as a sample can be: what lies above was cut off. */
const CLIPPED = 0.999;

/** Lets the sound through and tells how loud it was. */
export class Medidor extends AudioWorkletProcessor implements Processor {
  private readonly id: string;
  private recortes = 0;
  private muestras = 0;
  private pico = 0;
  private suma = 0;
  private picoTramo = 0;
  private desdeAviso = 0;
  private vivo = true;

  constructor({ processorOptions: { id = 'medidor' } = {} }: Options = {}) {
    super();
    this.id = id;
    this.port.onmessage = ({ data }: MessageEvent<ProcessorCommand>) => {
      if (data.tipo === 'chau') this.vivo = false;
    };
  }

  process([heard]: Blocks, [out]: Blocks): boolean {
    const input = heard?.[0];
    const output = out?.[0];
    if (!this.vivo) return false;
    if (!input) {
      output?.fill(0);
      return true;
    }
    for (const sample of input) {
      const loudness = Math.abs(sample);
      if (loudness >= CLIPPED) this.recortes += 1;
      if (loudness > this.picoTramo) this.picoTramo = loudness;
      this.suma += sample * sample;
    }
    this.pico = Math.max(this.pico, this.picoTramo);
    this.muestras += input.length;
    output?.set(input);
    this.desdeAviso += input.length;
    if (this.desdeAviso >= sampleRate / 4) this.avisar();
    return true;
  }

  private avisar(): void {
    const { id, recortes, muestras, pico, picoTramo, suma } = this;
    this.desdeAviso = 0;
    this.picoTramo = 0;
    const rms = Math.sqrt(suma / Math.max(1, muestras));
    report(this.port, {
      tipo: 'medicion',
      id,
      recortes,
      muestras,
      pico,
      picoReciente: picoTramo,
      rms,
    });
  }
}

type Options = { processorOptions?: { id?: string } };
