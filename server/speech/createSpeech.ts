import type { Settings } from '../settings';
import { withoutLoops } from './loops';
import { outsideSpeech } from './outside';
import { ownSpeech } from './own';
import type { Speech } from './speech';

export function createSpeech(settings: Settings): Speech {
  const { speechUrl } = settings;
  const speech = speechUrl ? outsideSpeech({ ...settings, speechUrl }) : ownSpeech(settings);
  return {
    ...speech,
    transcribe: async (window) => withoutLoops(await speech.transcribe(window)),
  };
}
