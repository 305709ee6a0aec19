import { messageOf } from '../../platform/messageOf';
import { readText } from '../../platform/storage';
import { Chain } from './chain';
import type { BranchLevel, EchoState, MeterSnapshot } from './messages';
import { createPauseFinder } from './pauses';
import { loadProcessors, type Processors } from './processors';
import { loadRnnoiseModule } from './rnnoise';

export type SourceName = 'mic' | 'sistema';
type OfSources<Value> = Partial<Record<SourceName, Value>>;

/** What a recording passes through: cleaned, balanced, mixed and limited. */
export interface CaptureGraph {
  /** Where each source is connected to. */
  entradas: OfSources<GainNode>;
  analizadores: OfSources<AnalyserNode>;
  destino: MediaStreamAudioDestinationNode;
  /** What is recorded. */
  stream: MediaStream;
  /** Grows while the graph runs. */
  problemas: string[];
  limpiezaActiva: boolean;
  /** Calls back whenever nobody has spoken for a moment; null where that can't be heard. */
  enCadaPausa: ((listener: () => void) => void) | null;
  medicion(): CaptureMeasurement;
  destruir(): void;
}

/** The last values heard of the audio thread. */
export interface CaptureMeasurement {
  limpiezaActiva: boolean;
  problemas: string[];
  antiEco: EchoState | null;
  ramas: OfSources<BranchMeasurement>;
  /** Before and after the limiter. */
  antes: MeterSnapshot | null;
  despues: MeterSnapshot | null;
}

interface BranchMeasurement {
  ganancia: number;
  nivelHabla: number;
  piso: number;
  snr: number;
  limpieza: number;
  medidor: MeterSnapshot | null;
}

/** Switches of the device, for whoever looks for a fault. */
const CLEANING = 'qv_audio_limpieza';
const ECHO = 'qv_audio_antieco';
const isOn = (key: string) => readText(key) !== 'off';

const LIMITER = { threshold: -6, knee: 3, ratio: 20, attack: 0.003, release: 0.25 };
const MASTER_OF_SEVERAL = 0.7;

const BALANCE_EVERY_MS = 500;
const BALANCE_SECONDS = 2;
const SPEECH_LEVEL = 0.1;
const SILENT_LEVEL = 0.0001;
const LOWEST_GAIN = 0.25;
const HIGHEST_GAIN = 4;

/**
 * Never fails for a part that is missing or breaks: that part is left out, which `problemas` tells, and
 * the recording goes on.
 */
export async function buildCaptureGraph(
  context: AudioContext,
  sources: readonly (SourceName | null | undefined | false)[],
): Promise<CaptureGraph> {
  const names = sources.filter((name): name is SourceName => Boolean(name));
  const problemas: string[] = [];
  const processors = await loadProcessors(context, problemas);
  const modulo = processors && isOn(CLEANING) ? await rnnoise(problemas) : null;
  const hears = { levels: {} as OfSources<BranchLevel>, echo: null as EchoState | null };

  const destino = context.createMediaStreamDestination();
  const master = gain(context, names.length > 1 ? MASTER_OF_SEVERAL : 1);
  const limiter = new DynamicsCompressorNode(context, LIMITER);
  const meters = metersOf(processors, problemas);
  const mix = new Chain();
  const isPause = createPauseFinder();
  const pauseListeners: (() => void)[] = [];
  const mixMeter = meters.add('mezcla-antes', mix, (peak) => {
    if (isPause(peak)) for (const listener of pauseListeners) listener();
  });
  mix.add(master, mixMeter, limiter);
  mix.add(meters.add('mezcla-despues', mix), destino);

  const entradas: OfSources<GainNode> = {};
  const analizadores: OfSources<AnalyserNode> = {};
  const gains: OfSources<GainNode> = {};
  let echo: AudioNode | null = null;

  for (const name of names) {
    const branch = new Chain();
    const input = gain(context, 1);
    const analyser = new AnalyserNode(context, { fftSize: 512, smoothingTimeConstant: 0.78 });
    const suppressor =
      name === 'mic' && names.includes('sistema') && isOn(ECHO) ? createSuppressor(branch) : null;
    const own = gain(context, 1);
    branch.add(input, analyser, suppressor, createDenoiser(name, branch), own);
    branch.add(meters.add(`rama-${name}`, branch), master);
    entradas[name] = input;
    analizadores[name] = analyser;
    gains[name] = own;
    echo = suppressor ?? echo;
  }
  // As it comes: the loudspeakers play it before anything here cleans it.
  if (echo) entradas.sistema?.connect(echo, 0, 1);

  const balancing =
    processors && names.length > 1 ? setInterval(balance, BALANCE_EVERY_MS) : undefined;

  function createSuppressor(branch: Chain): AudioNode | null {
    return (
      processors?.create('qv-anti-eco', {
        inputs: 2,
        label: 'anti-eco',
        onReport(report) {
          if (report.tipo !== 'antieco') return;
          const { tipo: _, ...echo } = report;
          hears.echo = echo;
        },
        onCrash(node) {
          branch.bypass(node);
          problemas.push('anti-eco: el procesador se cayó, el micrófono sigue sin él');
          console.warn('[audio] el anti-eco se cayó; se sigue con el micrófono crudo');
        },
      }) ?? null
    );
  }

  function createDenoiser(name: SourceName, branch: Chain): AudioNode | null {
    const label = `limpieza ${name}`;
    return (
      processors?.create('qv-denoise', {
        options: { id: name, modulo, limpiar: modulo !== null },
        label,
        onReport(report) {
          if (report.tipo === 'nivel') hears.levels[name] = report;
          if (report.tipo === 'falla') problemas.push(`${label}: ${report.motivo}`);
        },
        onCrash(node) {
          branch.bypass(node);
          problemas.push(`${label}: el procesador se cayó, la rama sigue sin limpiar`);
          console.warn(`[audio] la limpieza de ${name} se cayó; se sigue con la señal cruda`);
        },
      }) ?? null
    );
  }

  /** Brings everybody's speech to the same level. */
  function balance(): void {
    for (const name of names) {
      const { nivelHabla = 0 } = hears.levels[name] ?? {};
      if (nivelHabla <= SILENT_LEVEL) continue;
      const target = Math.max(LOWEST_GAIN, Math.min(HIGHEST_GAIN, SPEECH_LEVEL / nivelHabla));
      gains[name]?.gain.setTargetAtTime(target, context.currentTime, BALANCE_SECONDS);
    }
  }

  const measure = (name: SourceName): BranchMeasurement => {
    const { nivelHabla = 0, piso = 0, snr = 0, mezcla = 0 } = hears.levels[name] ?? {};
    const ganancia = gains[name]?.gain.value ?? 1;
    const medidor = meters.last(`rama-${name}`);
    return { ganancia, nivelHabla, piso, snr, limpieza: mezcla, medidor };
  };

  return {
    entradas,
    analizadores,
    destino,
    stream: destino.stream,
    problemas,
    limpiezaActiva: modulo !== null,
    enCadaPausa: mixMeter && ((listener) => void pauseListeners.push(listener)),
    medicion: () => ({
      limpiezaActiva: modulo !== null,
      problemas: [...problemas],
      antiEco: hears.echo,
      ramas: Object.fromEntries(names.map((name) => [name, measure(name)])),
      antes: meters.last('mezcla-antes'),
      despues: meters.last('mezcla-despues'),
    }),
    destruir() {
      clearInterval(balancing);
      processors?.stop();
      for (const node of [master, limiter, destino]) node.disconnect();
    },
  };
}

const gain = (context: AudioContext, value: number) => new GainNode(context, { gain: value });

async function rnnoise(problemas: string[]): Promise<WebAssembly.Module | null> {
  try {
    return await loadRnnoiseModule();
  } catch (error) {
    problemas.push(`rnnoise: ${messageOf(error)}`);
    return null;
  }
}

function metersOf(processors: Processors | null, problemas: string[]) {
  const snapshots = new Map<string, MeterSnapshot>();
  return {
    last: (id: string) => snapshots.get(id) ?? null,
    /** `onPeak` is told how loud each quarter of a second was. */
    add(id: string, chain: Chain, onPeak?: (peak: number) => void): AudioNode | null {
      const label = `medidor ${id}`;
      return (
        processors?.create('qv-medidor', {
          options: { id },
          label,
          onReport(report) {
            if (report.tipo !== 'medicion') return;
            const { recortes, muestras, pico, rms, picoReciente } = report;
            snapshots.set(id, { recortes, muestras, pico, rms });
            onPeak?.(picoReciente);
          },
          onCrash(node) {
            chain.bypass(node);
            problemas.push(`${label}: se cayó (se pierde la medición, no el audio)`);
          },
        }) ?? null
      );
    },
  };
}
