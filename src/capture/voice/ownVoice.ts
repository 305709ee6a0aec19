import type { VoiceMark } from '../../records/voice';
import type { Calibration } from '../transcript/transcript';
import type { OwnVoice } from '../transcript/windowWords';

/** How a recording tells the user's own voice: nobody's is known. */
export const ownVoice: OwnVoice & {
  calibrateOwnVoice: Calibration;
  /** After a recording: whether to ask the person to enrol their voice. */
  debeOfrecerMiVoz(): boolean;
} = {
  prepareVoiceFingerprint() {},
  hasVoiceFingerprint: () => false,
  markOwnVoice: async (): Promise<VoiceMark[] | null> => null,
  calibrateOwnVoice: () => null,
  debeOfrecerMiVoz: () => false,
};
