import { traducir } from '../../../i18n';
import type { CaptureGraph } from '../../audio';
import { keepMicrophone } from './keepMicrophone';
import type { Capture, CaptureOptions, Holdings } from './types';

/** After a call or a sleep browsers mostly go on by themselves. */
const SUSPENDED_MS = 3000;
const SAID_MS = 10_000;

interface Sources {
  mic: MediaStream | null;
  /** The sound of a tab or screen. */
  shared?: MediaStream | null;
  /** The host hears the system, whatever happens here. */
  hasHost?: boolean;
  graph: CaptureGraph | null;
}

/**
 * Sources come and go, while the output of the graph always seems to live: it would go on with silence. So each of
 * them is watched, and the person told what isn't heard any more.
 */
export function followSources(
  held: Holdings,
  { mic, shared = null, hasHost = false, graph }: Sources,
  { say, onAlarm, onLost }: Pick<CaptureOptions, 'say' | 'onAlarm' | 'onLost'>,
): Pick<Capture, 'sound' | 'mute'> {
  let deafness: string | null = null;
  let isStopped = false;
  const tell = () => onAlarm(deafness ?? (isStopped ? UNMIXED() : null));
  const hasOther = () => hasHost || isLive(shared);

  const microphone = keepMicrophone(held, mic, {
    input: graph?.entradas.mic,
    hasOther,
    onLost,
    onDeaf() {
      deafness = hasOther() ? ONLY_SYSTEM() : NOTHING_HEARD();
      tell();
    },
    onReplaced(n) {
      deafness = null;
      tell();
      say(traducir('Se desconectó el micrófono: la grabación sigue con «{{n}}».', { n }), SAID_MS);
    },
  });
  const onShareEnded = () => {
    if (!isLive(microphone.stream)) return onLost();
    say(traducir('Se dejó de compartir el sonido: se graba solo el micrófono.'), SAID_MS);
  };
  for (const track of shared?.getAudioTracks() ?? []) {
    track.addEventListener('ended', onShareEnded, { once: true });
  }
  const isRunning = watchGraph(held, graph, (isOff) => {
    isStopped = isOff;
    tell();
  });

  return {
    sound: () =>
      isRunning() && graph ? graph.stream : ([microphone.stream, shared].find(isLive) ?? null),
    mute: microphone.mute,
  };
}

/** Answers how to ask whether it gives any sound. */
function watchGraph(
  held: Holdings,
  graph: CaptureGraph | null,
  onChange: (isOff: boolean) => void,
) {
  const context = graph?.destino.context;
  const isRunning = () => context?.state === 'running';
  let timer: ReturnType<typeof setTimeout> | undefined;
  const look = () => {
    clearTimeout(timer);
    if (isRunning()) onChange(false);
    else timer = setTimeout(onChange, SUSPENDED_MS, true);
  };
  context?.addEventListener('statechange', look);
  held.add(() => {
    context?.removeEventListener('statechange', look);
    clearTimeout(timer);
  });
  if (context && !isRunning()) look();
  return isRunning;
}

const isLive = (stream: MediaStream | null): boolean =>
  stream?.getAudioTracks().some(({ readyState }) => readyState === 'live') ?? false;

const ONLY_SYSTEM = () =>
  traducir(
    'Se desconectó el micrófono: se graba solo el sonido del sistema. Conectá otro y se suma solo.',
  );
const NOTHING_HEARD = () =>
  traducir('No se escucha nada: se desconectó el micrófono. Conectá otro para seguir grabando.');
const UNMIXED = () =>
  traducir('El navegador detuvo la mezcla de sonido: se graba el micrófono tal como llega.');
