import { openModel } from '../model/runtime';
import { buscarVoz } from './voiceFrames';

export interface VoiceQuestion {
  id: number;
  samples: Float32Array;
}

/** The first one, without an id, says that the model is there. */
export interface VoiceAnswer {
  id: number | null;
  voz: boolean;
  msDeVoz: number;
}

const answer = (message: VoiceAnswer) => self.postMessage(message);

const loading = openModel('/models/silero/silero_vad.onnx');
loading.then(
  () => answer({ id: null, voz: false, msDeVoz: 0 }),
  // The page hears of what is thrown, and opens another worker: this one can't load a second time.
  (error) =>
    setTimeout(() => {
      throw error;
    }),
);

/** The model remembers what it heard last, so it listens to one window at a time. */
let last: Promise<unknown> = loading;

self.onmessage = ({ data: { id, samples } }: MessageEvent<VoiceQuestion>) => {
  last = last
    .then(async () => answer({ id, ...(await buscarVoz(await loading, samples)) }))
    .catch(() => answer({ id, voz: true, msDeVoz: 0 }));
};
