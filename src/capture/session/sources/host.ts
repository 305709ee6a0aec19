import { traducir } from '../../../i18n';
import { askHost, desktopBridge, type SystemAudioBridge } from '../../../platform/desktopBridge';
import { followSources } from './follow';
import { requireMicrophone, tryMicrophone } from './microphone';
import { type Mix, mixStreams } from './mix';
import {
  type AudioSource,
  type Capture,
  type CaptureOptions,
  CaptureRefused,
  type Holdings,
} from './types';

/** The rate at which the host delivers the system's sound, and the one at which it can be cleaned. */
const DESKTOP_RATE = 48_000;
const WINDOW_MS = 15_000;
const POLL_MS = 200;
const SILENT_MS = 3000;
const PERMISSION_SHOWN_MS = 8000;
const MICROPHONE_SETTINGS =
  'x-apple.systempreferences:com.apple.preference.security?Privacy_Microphone';

type Say = (message: string, clearMs?: number) => void;

export const hostAudio = () => desktopBridge()?.systemAudio;

/** Before a recap is created for nothing. Answers whether recording may go on. */
export async function hasHostPermission(source: AudioSource, say: Say): Promise<boolean> {
  if (await isMicrophoneDenied()) {
    say(
      traducir(
        'Sin acceso al micrófono — habilitalo en Configuración del Sistema y volvé a intentar.',
      ),
      PERMISSION_SHOWN_MS,
    );
    window.open(MICROPHONE_SETTINGS);
    return false;
  }
  if (source === 'mic') return true;
  const state = await askHost((host) => host.systemAudio?.checkPermission?.());
  if ((state ?? 'granted') === 'granted') return true;
  say(
    traducir(
      'Sin acceso a Screen Recording — habilitalo en Configuración del Sistema y volvé a intentar.',
    ),
    PERMISSION_SHOWN_MS,
  );
  return false;
}

async function isMicrophoneDenied(): Promise<boolean> {
  try {
    const { state } = await navigator.permissions.query({ name: 'microphone' });
    return state === 'denied';
  } catch {
    return false;
  }
}

export async function captureMicrophone(held: Holdings, options: CaptureOptions): Promise<Capture> {
  const mic = await requireMicrophone(held);
  const mix = await mixStreams(held, { mic }, { names: ['mic'], sampleRate: DESKTOP_RATE });
  return captured(held, { mix, mic }, options);
}

export async function captureSystem(
  held: Holdings,
  audio: SystemAudioBridge,
  options: CaptureOptions,
): Promise<Capture> {
  held.add(() => audio.stop?.());
  await audio.start?.();
  const mic = await tryMicrophone(held);
  const names = mic ? (['mic', 'sistema'] as const) : (['sistema'] as const);
  const mix = await mixStreams(held, { mic }, { names, sampleRate: DESKTOP_RATE });
  if (!mix && !mic) throw new CaptureRefused(traducir('No se capturó audio.'));
  const play = mix && playerInto(mix);
  const poll = pollSamples(audio, (samples) => play?.(samples), options.say);
  held.add(() => clearInterval(poll));
  return captured(held, { mix, mic, hasHost: mix !== null }, options);
}

interface Captured {
  mix: Mix | null;
  mic: MediaStream | null;
  hasHost?: boolean;
}

function captured(held: Holdings, { mix, ...heard }: Captured, options: CaptureOptions): Capture {
  const graph = mix?.graph ?? null;
  return {
    ...followSources(held, { ...heard, graph }, options),
    graph,
    analysers: graph?.analizadores ?? {},
    screen: null,
    windowMs: WINDOW_MS,
    close: held.release,
  };
}

function pollSamples(
  audio: SystemAudioBridge,
  onSamples: (samples: ArrayLike<number>) => void,
  say: Say,
) {
  let silentMs = 0;
  return setInterval(async () => {
    try {
      const samples = await audio.getSamples?.();
      if (samples?.length) {
        silentMs = 0;
        return onSamples(samples);
      }
      silentMs += POLL_MS;
      if (silentMs !== SILENT_MS) return;
      say(
        traducir(
          'Sin audio del sistema — verificá permisos de Screen Recording en System Settings.',
        ),
      );
    } catch (error) {
      console.warn('[rec] audio del sistema:', error);
    }
  }, POLL_MS);
}

/** Each piece begins where the last one ends: played as they arrive, they would leave gaps or overlap. */
function playerInto({ context, graph }: Mix) {
  const AHEAD = 0.1;
  let end = 0;
  return (samples: ArrayLike<number>) => {
    const input = graph.entradas.sistema;
    if (!input) return;
    const buffer = context.createBuffer(1, samples.length, DESKTOP_RATE);
    buffer.copyToChannel(Float32Array.from(samples), 0);
    const piece = context.createBufferSource();
    piece.buffer = buffer;
    piece.connect(input);
    piece.onended = () => piece.disconnect();
    const start = end > context.currentTime ? end : context.currentTime + AHEAD;
    piece.start(start);
    end = start + buffer.duration;
  };
}
