import type { DiarizationAnswer, DiarizationRequest } from '../capture/speakers/messages';
import { messageOf } from '../platform/messageOf';
import { createDiarizer } from './diarization/diarizer';

const answer = (message: DiarizationAnswer) => self.postMessage(message);

const here = new URL(self.location.href);
const base = here.searchParams.get('modelsBase') ?? new URL('/models/', here).href;
const diarizer = createDiarizer(base, answer);

/** A model does one thing at a time. What fails leaves the rest as it is. */
let last: Promise<unknown> = Promise.resolve();

self.onmessage = ({ data }: MessageEvent<DiarizationRequest>) => {
  last = last
    .then(() => diarizer.handle(data))
    .catch((error) => {
      console.error('[diarizationWorker]', error);
      answer({ type: 'error', message: messageOf(error) });
    });
};
