import { IS_NATIVE } from '../../platform/detect';
import { messageOf } from '../../platform/messageOf';
import { nativePlugin } from '../../platform/nativeShell';

export const CAPTURE_CONSTRAINTS: MediaStreamConstraints = {
  audio: { echoCancellation: true, noiseSuppression: true, autoGainControl: true },
  video: false,
};

interface AudioSessionPlugin {
  activate(): Promise<void>;
  deactivate(): Promise<void>;
}

const plugin = () => (IS_NATIVE ? nativePlugin<AudioSessionPlugin>('AudioSession') : null);

/** Phones stop sounds of their own accord; this tells them that somebody records. */
export async function activateAudioSession(): Promise<void> {
  try {
    await plugin()?.activate();
  } catch (error) {
    console.warn('[audioSession] activate falló:', messageOf(error));
  }
}

export async function deactivateAudioSession(): Promise<void> {
  await plugin()
    ?.deactivate()
    .catch(() => {});
}
