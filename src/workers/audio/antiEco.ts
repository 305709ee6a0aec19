import type { ProcessorCommand } from '../../capture/audio/messages';
import { report } from './port';
import { AudioWorkletProcessor, type Blocks, type Processor, sampleRate } from './scope';
import { SupresorDeEco } from './supresorDeEco';

/** Its inputs are the microphone and the system's sound. */
export class AntiEco extends AudioWorkletProcessor implements Processor {
  private readonly supresor = new SupresorDeEco(sampleRate);
  private desdeAviso = 0;
  private vivo = true;

  constructor() {
    super();
    this.port.onmessage = ({ data }: MessageEvent<ProcessorCommand>) => {
      if (data.tipo === 'chau') this.vivo = false;
    };
  }

  process([micBlock, refBlock]: Blocks, [block]: Blocks): boolean {
    const mic = micBlock?.[0];
    const output = block?.[0];
    if (!this.vivo) return false;
    if (!output) return true;
    if (mic) this.supresor.procesar(mic, refBlock?.[0], output);
    else output.fill(0);
    this.desdeAviso += output.length;
    if (this.desdeAviso >= sampleRate / 2) {
      this.desdeAviso = 0;
      report(this.port, { tipo: 'antieco', ...this.supresor.estado() });
    }
    return true;
  }
}
