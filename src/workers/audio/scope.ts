/** What the audio thread offers its scripts, which TypeScript's own library doesn't know. */
interface AudioThread {
  AudioWorkletProcessor: new () => { readonly port: MessagePort };
  registerProcessor(name: string, processor: new (options: never) => Processor): void;
  /** Of the context that the script was added to. */
  sampleRate: number;
}

/** For every input and output its channels, each a block of samples. */
export type Blocks = readonly (readonly Float32Array[])[];

export interface Processor {
  /** Answers whether it goes on. */
  process(inputs: Blocks, outputs: Blocks): boolean;
}

export const { AudioWorkletProcessor, registerProcessor, sampleRate } =
  globalThis as unknown as AudioThread;
