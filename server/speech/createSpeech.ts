import type { Settings } from '../settings';
import { outsideSpeech } from './outside';
import { ownSpeech } from './own';
import type { Speech } from './speech';

export function createSpeech(settings: Settings): Speech {
  const { speechUrl } = settings;
  return speechUrl ? outsideSpeech({ ...settings, speechUrl }) : ownSpeech(settings);
}
