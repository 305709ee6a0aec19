import type { DenoiserOptions, ProcessorCommand } from '../../capture/audio/messages';
import { CleanMix } from './cleanMix';
import { report } from './port';
import { instanciarRnnoise, type Rnnoise, TRAMO } from './rnnoise';
import { AudioWorkletProcessor, type Blocks, type Processor, sampleRate } from './scope';

const HZ_RNNOISE = 48_000;
/** The most that is left over of a frame, and a block more. */
const QUEUE = TRAMO + 256;
const REPORT_EVERY = 16;

/** Cleans one branch. Where it can't, the branch passes as it is. */
export class Denoise extends AudioWorkletProcessor implements Processor {
  private readonly id: string;
  private limpiar: boolean;
  private readonly rnn: Rnnoise | null;
  private readonly mix: CleanMix | null;
  private readonly cola = new Float32Array(QUEUE);
  private enCola = 0;
  private readonly salidaPendiente = new Float32Array(QUEUE);
  private enSalida = 0;
  private readonly salidaTramo = new Float32Array(TRAMO);
  private tramosDesdeAviso = 0;
  private vivo = true;

  constructor({ processorOptions = {} }: { processorOptions?: DenoiserOptions } = {}) {
    super();
    const { id = 'rama', modulo, limpiar } = processorOptions;
    this.id = id;
    this.limpiar = limpiar !== false;
    this.rnn = this.instanciar(modulo);
    this.mix = this.rnn && new CleanMix(this.rnn);
    this.port.onmessage = ({ data }: MessageEvent<ProcessorCommand>) => this.obedecer(data);
  }

  process([heard]: Blocks, [out]: Blocks): boolean {
    const input = heard?.[0];
    const output = out?.[0];
    if (!this.vivo) return false;
    if (!output) return true;
    if (!this.mix) {
      if (input) output.set(input);
      else output.fill(0);
      return true;
    }
    if (input && this.enCola + input.length <= QUEUE) {
      this.cola.set(input, this.enCola);
      this.enCola += input.length;
    }
    while (this.enCola >= TRAMO && this.enSalida + TRAMO <= QUEUE) this.limpiarTramo(this.mix);
    if (this.enSalida < output.length) {
      output.fill(0);
      return true;
    }
    output.set(this.salidaPendiente.subarray(0, output.length));
    this.salidaPendiente.copyWithin(0, output.length, this.enSalida);
    this.enSalida -= output.length;
    return true;
  }

  private limpiarTramo(mix: CleanMix): void {
    mix.tramo(this.cola, this.salidaTramo, this.limpiar);
    this.cola.copyWithin(0, TRAMO, this.enCola);
    this.enCola -= TRAMO;
    this.salidaPendiente.set(this.salidaTramo, this.enSalida);
    this.enSalida += TRAMO;
    if (!this.limpiar) return;
    this.tramosDesdeAviso += 1;
    if (this.tramosDesdeAviso < REPORT_EVERY) return;
    this.tramosDesdeAviso = 0;
    report(this.port, { tipo: 'nivel', id: this.id, ...mix.nivel() });
  }

  private instanciar(modulo: WebAssembly.Module | null | undefined): Rnnoise | null {
    if (!this.limpiar) return null;
    if (sampleRate !== HZ_RNNOISE) {
      this.fallar(`la rama corre a ${sampleRate} Hz y RNNoise es a ${HZ_RNNOISE}`);
      return null;
    }
    try {
      return modulo ? instanciarRnnoise(modulo) : null;
    } catch (error) {
      this.fallar(error instanceof Error ? error.message : String(error));
      return null;
    }
  }

  private fallar(motivo: string): void {
    report(this.port, { tipo: 'falla', id: this.id, motivo });
  }

  private obedecer(command: ProcessorCommand): void {
    if (command.tipo === 'limpiar') this.limpiar = Boolean(command.valor);
    if (command.tipo !== 'chau') return;
    this.vivo = false;
    this.rnn?.destruir();
  }
}
