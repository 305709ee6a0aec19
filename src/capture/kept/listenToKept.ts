import { ServerFunctionError } from '../../backend/caller';
import { sessionGeneration, storedAccessToken } from '../../backend/tokens';
import { crearEstadoDeIdioma } from '../transcript/language';
import { createPatience, persist, type Say } from '../transcript/patience';
import { createTranscript } from '../transcript/transcript';
import { detectarVoz, prepararDeteccionDeVoz } from '../transcript/voiceActivity';
import { createListener, zeroedStats } from '../transcript/windowWords';
import { ownVoice } from '../voice/ownVoice';
import type { KeptRecording, KeptWindow } from './soundDatabase';

const UNREADABLE = [400, 413, 415];

/** Hears a recording that lies on the device as the recorder would have. */
export function listenToKept({ workspaceId, translateTo }: KeptRecording, say: Say) {
  const generation = sessionGeneration();
  const patience = createPatience(say);
  const transcript = createTranscript(() => {});
  ownVoice.prepareVoiceFingerprint();
  const listen = createListener({
    transcript,
    detectarVoz,
    voice: ownVoice,
    speakers: null,
    stats: zeroedStats(),
    idioma: crearEstadoDeIdioma(translateTo),
    workspaceId: () => workspaceId,
    token: storedAccessToken,
    onLanguage() {},
    onSpeech() {},
  });

  /** Nothing goes on in the name of somebody who has signed out. */
  const untilItWorks = <Result>(action: () => Promise<Result>): Promise<Result> =>
    persist(async () => {
      if (generation !== sessionGeneration()) throw new Error('signed out');
      return action();
    }, patience);

  return {
    untilItWorks,
    /** The words of these windows, as they go on with the transcript. */
    async hear(windows: readonly KeptWindow[]): Promise<string> {
      const before = transcript.text;
      const blobs = windows.map(({ sound }) => sound);
      const [offset = 0, until = 0] = [windows[0]?.offset, windows.at(-1)?.offset];
      try {
        const heard = await untilItWorks(() => listen({ blobs, offset, until }));
        if (heard) transcript.appendTranscriptLine(...heard);
      } catch (error) {
        if (!(error instanceof ServerFunctionError && UNREADABLE.includes(error.status)))
          throw error;
      }
      const words = transcript.text.slice(before.length);
      return before || !words ? words : `\n${words}`;
    },
    stop: prepararDeteccionDeVoz(),
  };
}
