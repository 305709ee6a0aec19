import { traducir } from '../../../i18n';
import { messageOf } from '../../../platform/messageOf';
import type { SourceName } from '../../audio';
import { followSources } from './follow';
import { devices, requireMicrophone, tryMicrophone } from './microphone';
import { mixStreams } from './mix';
import { type Capture, type CaptureOptions, CaptureRefused, type Holdings } from './types';

const WINDOW_MS = 5000;

/** Records the microphone, and with "system" the sound of a tab or screen that the person shares. */
export async function captureInBrowser(held: Holdings, options: CaptureOptions): Promise<Capture> {
  const isShared = options.source === 'system';
  const share = isShared ? await shareSound(held, options) : null;
  const mic = await (isShared ? tryMicrophone(held) : requireMicrophone(held));

  const names: SourceName[] = [
    ...(share ? ['sistema' as const] : []),
    ...(mic ? ['mic' as const] : []),
  ];
  const mix = await mixStreams(held, { mic, sistema: share?.sound ?? null }, { names });
  if (names.length === 0) throw new CaptureRefused(traducir('No se capturó audio.'));
  const graph = mix?.graph ?? null;
  return {
    ...followSources(held, { mic, shared: share?.sound ?? null, graph }, options),
    graph,
    analysers: graph?.analizadores ?? {},
    screen: share?.screen ?? null,
    windowMs: WINDOW_MS,
    close: held.release,
  };
}

/** Safari and Firefox share pictures alone, and say so by what they can be asked for. */
export function canShareSound(): boolean {
  const { mediaDevices } = navigator;
  return (
    typeof mediaDevices?.getDisplayMedia === 'function' &&
    'suppressLocalAudioPlayback' in mediaDevices.getSupportedConstraints()
  );
}

async function shareSound(held: Holdings, { wantsScreen, onScreenEnded }: CaptureOptions) {
  const shared = held.stream(await askForScreen());
  const [picture] = shared.getVideoTracks();
  const screen =
    wantsScreen && picture ? { stream: shared, video: hiddenVideo(held, shared) } : null;
  if (screen) picture?.addEventListener('ended', onScreenEnded, { once: true });
  else for (const track of shared.getVideoTracks()) track.stop();

  const tracks = shared.getAudioTracks();
  if (tracks.length > 0) return { sound: new MediaStream(tracks), screen };
  throw new CaptureRefused(
    traducir(
      'No se capturó audio del sistema. Al compartir, elegí una pestaña/pantalla y activá "Compartir audio", o usá 🎤 Mic.',
    ),
  );
}

async function askForScreen(): Promise<MediaStream> {
  try {
    return await devices().getDisplayMedia({ video: true, audio: true });
  } catch (error) {
    if (error instanceof CaptureRefused) throw error;
    console.warn('[rec]', error);
    const isNo = error instanceof DOMException && /^(NotAllowed|Abort)Error$/.test(error.name);
    throw new CaptureRefused(
      isNo ? '' : `${traducir('No se pudo capturar la pantalla/sistema: ')}${messageOf(error)}`,
    );
  }
}

/** Plays the shared screen where nobody sees it, so that pictures can be taken of it. */
function hiddenVideo(held: Holdings, stream: MediaStream): HTMLVideoElement {
  const video = document.createElement('video');
  video.muted = true;
  video.playsInline = true;
  video.srcObject = stream;
  video.play().catch(() => {});
  held.add(() => {
    video.pause();
    video.srcObject = null;
  });
  return video;
}
