import { activateAudioSession, deactivateAudioSession } from '../../audio';
import { captureInBrowser } from './browser';
import { captureMicrophone, captureSystem, hostAudio } from './host';
import { type Capture, type CaptureOptions, Holdings } from './types';

export { canShareSound } from './browser';
export { hasHostPermission, hostAudio } from './host';
export { type AudioSource, type Capture, CaptureRefused } from './types';

/** Opens what is to be recorded, or lets go of all of it and tells why not. */
export async function openCapture(options: CaptureOptions): Promise<Capture> {
  const held = new Holdings();
  const system = hostAudio();
  held.add(deactivateAudioSession);
  await activateAudioSession();
  try {
    if (!system) return await captureInBrowser(held, options);
    if (options.source === 'mic') return await captureMicrophone(held, options);
    return await captureSystem(held, system, options);
  } catch (error) {
    await held.release();
    throw error;
  }
}
