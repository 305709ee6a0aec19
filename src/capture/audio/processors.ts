import { messageOf } from '../../platform/messageOf';
import type { ProcessorCommand, ProcessorReport } from './messages';

const ADDRESS = '/workers/audio-processors.js';

type ProcessorName = 'qv-denoise' | 'qv-anti-eco' | 'qv-medidor';

interface ProcessorOptions {
  inputs?: number;
  options?: object;
  /** Names it among the problems. */
  label: string;
  onReport(report: ProcessorReport): void;
  onCrash(node: AudioWorkletNode): void;
}

export interface Processors {
  /** Null, and a problem more, where it can't be made. */
  create(name: ProcessorName, options: ProcessorOptions): AudioWorkletNode | null;
  stop(): void;
}

/** The processors that run on the audio thread, or null where there are none. */
export async function loadProcessors(
  context: AudioContext,
  problemas: string[],
): Promise<Processors | null> {
  if (!context.audioWorklet) {
    problemas.push('este navegador no tiene AudioWorklet');
    return null;
  }
  try {
    await context.audioWorklet.addModule(ADDRESS);
  } catch (error) {
    problemas.push(`worklet: ${messageOf(error)}`);
    return null;
  }

  const running = new Set<AudioWorkletNode>();
  return {
    create(name, { inputs = 1, options = {}, label, onReport, onCrash }) {
      try {
        const node = new AudioWorkletNode(context, name, {
          numberOfInputs: inputs,
          numberOfOutputs: 1,
          outputChannelCount: [1],
          channelCount: 1,
          channelCountMode: 'explicit',
          channelInterpretation: 'speakers',
          processorOptions: options,
        });
        node.port.onmessage = ({ data }: MessageEvent<ProcessorReport>) => onReport(data);
        node.onprocessorerror = () => onCrash(node);
        running.add(node);
        return node;
      } catch (error) {
        problemas.push(`${label}: ${messageOf(error)}`);
        return null;
      }
    },
    stop() {
      for (const node of running) {
        node.port.postMessage({ tipo: 'chau' } satisfies ProcessorCommand);
        node.disconnect();
      }
      running.clear();
    },
  };
}
