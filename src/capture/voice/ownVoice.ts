import type { Calibration } from '../transcript/transcript';
import type { OwnVoice } from '../transcript/windowWords';
import {
  ensureEmbeddingModel,
  hayModeloDeHuella,
  isEmbeddingModelReady,
  stopEmbeddingWorker,
} from './embedding';
import { hasVoiceFingerprint, loadVoiceFingerprints } from './fingerprint';
import { calibrateOwnVoice, markOwnVoice } from './marking';
import { seDescartoLaOfertaDeVoz } from './voiceOffer';

/** Whether this server could tell the person's voice, if it only knew it. */
let canEnrol = false;

/** Resolves to whether own words can be marked from now on. */
export async function prepareVoiceFingerprint(token?: string | null): Promise<boolean> {
  await loadVoiceFingerprints(token);
  if (hasVoiceFingerprint()) return ensureEmbeddingModel();
  canEnrol = await hayModeloDeHuella();
  return false;
}

/** How a recording tells the user's own voice. The transcript never waits for that. */
export const ownVoice: OwnVoice & {
  calibrateOwnVoice: Calibration;
  /** After a recording: whether to ask the person to enrol their voice. */
  debeOfrecerMiVoz(): boolean;
} = {
  prepareVoiceFingerprint: () => void prepareVoiceFingerprint(),
  hasVoiceFingerprint,
  async markOwnVoice(samples, segments, options) {
    if (!isEmbeddingModelReady()) return null;
    const marks = await markOwnVoice(samples, segments, options);
    // A worker that doesn't answer would hold up every window. The next recording starts another one.
    if (!marks) stopEmbeddingWorker();
    return marks;
  },
  calibrateOwnVoice,
  debeOfrecerMiVoz: () => canEnrol && !hasVoiceFingerprint() && !seDescartoLaOfertaDeVoz(),
};
