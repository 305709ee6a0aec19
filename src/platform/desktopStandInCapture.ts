import type {
  RecordingBubble,
  ScreenSource,
  ScreenshotBridge,
  SystemAudioBridge,
} from './desktopBridge';

/** What the page told the recording bubble. */
export interface StandInBubble {
  visible: boolean;
  mode: 'mic' | 'system' | null;
  muted: boolean;
  screen: { on: boolean; name: string | null };
  notes: string;
  entities: readonly unknown[];
  screenshots: number;
}

export const hiddenBubble = (): StandInBubble => ({
  visible: false,
  mode: null,
  muted: false,
  notes: '',
  entities: [],
  screenshots: 0,
  screen: { on: false, name: null },
});

export function standInBubble(bubble: StandInBubble): RecordingBubble {
  const set = (change: Partial<StandInBubble>) => void Object.assign(bubble, change);
  return {
    showBubble: () => set({ visible: true }),
    hideBubble: () => set({ visible: false }),
    setBubbleMode: (mode) => set({ mode }),
    setBubbleMicMuted: (muted) => set({ muted }),
    setBubbleScreenComp: (on, name = null) => set({ screen: { on, name } }),
    setBubbleNotes: (notes) => set({ notes }),
    setBubbleEntities: (entities) => set({ entities }),
    notifyBubbleScreenshot: () => set({ screenshots: bubble.screenshots + 1 }),
  };
}

const RATE = 48_000;
const HUM_HZ = 440;

/** A computer that hums, without a gap between one answer and the next. */
export function standInAudio(): SystemAudioBridge {
  let startedAt: number | null = null;
  let told = 0;
  return {
    checkPermission: async () => 'granted',
    async start() {
      startedAt = performance.now();
      told = 0;
    },
    async getSamples() {
      if (startedAt === null) return [];
      const now = Math.floor(((performance.now() - startedAt) / 1000) * RATE);
      const samples = Float32Array.from(
        { length: now - told },
        (_, at) => 0.2 * Math.sin((2 * Math.PI * HUM_HZ * (told + at)) / RATE),
      );
      told = now;
      return samples;
    },
    async stop() {
      startedAt = null;
    },
  };
}

const SOURCES: ScreenSource[] = [
  { id: 'screen:1', nombre: 'Pantalla 1', tipo: 'pantalla' },
  { id: 'window:1', nombre: 'Propuesta.pdf', tipo: 'ventana', app: 'Lector' },
  { id: 'window:2', nombre: 'Reunión semanal', tipo: 'ventana', app: 'Llamadas', sugerida: true },
];

/** `draw` answers a JPEG of a source, as base64 text. */
export function standInScreenshots(draw: (name: string) => string): ScreenshotBridge {
  const picture = (id?: string) => draw(SOURCES.find((source) => source.id === id)?.nombre ?? '');
  const address = (id: string) => `data:image/jpeg;base64,${picture(id)}`;
  return {
    sources: async () =>
      SOURCES.map((source) =>
        source.tipo === 'pantalla' ? { ...source, miniatura: address(source.id) } : source,
      ),
    capture: async (id) => ({ base64: picture(id), perdida: false }),
    miniaturas: async (ids) => Object.fromEntries(ids.map((id) => [id, address(id)])),
    permisoPantalla: async () => 'granted',
    abrirPermisos() {},
  };
}
