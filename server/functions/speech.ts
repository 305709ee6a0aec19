import { z } from 'zod';
import { serverFunction } from '../frame';
import { flag, inWorkspace, text } from '../input';
import { can } from '../rights';

/** Whether speech can be turned into words. With `prepare` the model begins to come, if it isn't there. */
export const speechState = serverFunction({
  name: 'speech-state',
  input: z.object({ prepare: flag.default(false) }),
  transaction: false,
  async run({ services: { speech }, input }) {
    if (input.prepare) speech.prepare();
    return speech.state();
  },
});

/** The words in one window of a recording. Nothing is stored. */
export const transcribeAudio = serverFunction({
  name: 'transcribe-audio',
  input: inWorkspace.extend({
    audio: z.instanceof(Blob, { message: 'falta el audio' }),
    language: z.string().max(20).optional(),
    translate: flag.default(false),
    prompt: text.pipe(z.string().max(10_000)).optional(),
    words: flag.default(false),
  }),
  right: ({ workspace_id }) => can('write', workspace_id),
  transaction: false,
  run: ({ services, request: { signal }, input: { workspace_id: _, ...window } }) =>
    services.speech.transcribe({ ...window, signal }),
});
