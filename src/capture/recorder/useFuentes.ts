import { useCallback, useEffect, useRef, useState } from 'react';
import { askHost, desktopBridge, type ScreenSource } from '../../platform/desktopBridge';

const THUMBNAIL_EVERY_MS = 3000;

/** A source as it is told to others. None is the whole screen. */
const normalizarFuente = (source: ScreenSource | null | undefined): ScreenSource | null =>
  source?.id ? source : null;

interface FuentesOptions {
  isRecording: boolean;
  /** Whether the screen is looked at. */
  isOn: boolean;
  /** Where the live thumbnail shows: nothing is fetched for one that nobody sees. */
  miniaturaRef: React.RefObject<HTMLElement | null>;
}

/** The screens and windows that the desktop host can look at. */
export function useFuentes({ isRecording, isOn, miniaturaRef }: FuentesOptions) {
  const [fuentes, setFuentes] = useState<ScreenSource[]>([]);
  const [miniaturas, setMiniaturas] = useState<Record<string, string>>({});
  const [fuenteElegida, setFuenteElegida] = useState<ScreenSource | null>(null);
  /** The whole screen is a choice, too. */
  const hasChosen = useRef(false);
  const [fuentePerdida, setFuentePerdida] = useState(false);
  const [cargandoFuentes, setCargandoFuentes] = useState(false);
  const [permisoPantalla, setPermisoPantalla] = useState<string | null>(null);
  const [selectorAbierto, setSelectorAbierto] = useState(false);
  const [ultimaCaptura, setUltimaCaptura] = useState<string | null>(null);

  async function cargar(): Promise<void> {
    setCargandoFuentes(true);
    const found = (await askHost((host) => host.screenshots?.sources?.())) ?? [];
    setFuentes(found);
    const windows = found.filter(({ tipo }) => tipo === 'ventana');
    if (windows.length === 0) {
      setPermisoPantalla((await askHost((host) => host.screenshots?.permisoPantalla?.())) ?? null);
    }
    const bare = windows.filter(({ miniatura }) => !miniatura).map(({ id }) => id);
    if (bare.length > 0) void pedirMiniaturas(bare);
    if (!hasChosen.current) {
      setFuenteElegida((chosen) => chosen ?? found.find(({ sugerida }) => sugerida) ?? null);
    }
    setCargandoFuentes(false);
  }

  const pedirMiniaturas = useCallback(async (ids: string[]) => {
    const more = await askHost((host) => host.screenshots?.miniaturas?.(ids));
    if (more) setMiniaturas((known) => ({ ...known, ...more }));
  }, []);

  const watched =
    isRecording && isOn && fuenteElegida?.tipo === 'ventana' ? fuenteElegida.id : null;
  useEffect(() => {
    if (!watched) return;
    const refresh = () => {
      if (!document.hidden && miniaturaRef.current?.offsetParent) void pedirMiniaturas([watched]);
    };
    refresh();
    const timer = setInterval(refresh, THUMBNAIL_EVERY_MS);
    return () => clearInterval(timer);
  }, [watched, miniaturaRef, pedirMiniaturas]);

  return {
    fuentes,
    miniaturas,
    fuenteElegida,
    fuentePerdida,
    cargandoFuentes,
    permisoPantalla,
    selectorAbierto,
    setSelectorAbierto,
    puedeElegirFuente: Boolean(desktopBridge()?.screenshots?.sources),
    fotoDeLaFuente: fotoDe({ isRecording, fuentes, miniaturas, fuenteElegida, ultimaCaptura }),
    alternarSelector() {
      if (!selectorAbierto) void cargar();
      setSelectorAbierto(!selectorAbierto);
    },
    elegirFuente(source: ScreenSource | null) {
      hasChosen.current = true;
      setFuenteElegida(normalizarFuente(source));
      setFuentePerdida(false);
      setSelectorAbierto(false);
    },
    /** A picture of the chosen source, as JPEG in base64; null where none can be taken. */
    async tomarCaptura(): Promise<string | null> {
      const taken = await askHost((host) => host.screenshots?.capture?.(fuenteElegida?.id));
      if (!taken) return null;
      if (typeof taken !== 'string') setFuentePerdida(taken.perdida === true);
      const image = typeof taken === 'string' ? taken : taken.base64;
      setUltimaCaptura(`data:image/jpeg;base64,${image}`);
      return image;
    },
  };
}

export type Fuentes = ReturnType<typeof useFuentes>;

interface Pictures {
  isRecording: boolean;
  fuentes: readonly ScreenSource[];
  miniaturas: Record<string, string>;
  fuenteElegida: ScreenSource | null;
  ultimaCaptura: string | null;
}

/** What is seen of the source at this moment, or what was seen of it last. */
function fotoDe({ isRecording, fuentes, miniaturas, fuenteElegida, ultimaCaptura }: Pictures) {
  const loaded = fuenteElegida && miniaturas[fuenteElegida.id];
  if (isRecording) return loaded || ultimaCaptura;
  if (!fuenteElegida) return fuentes.find(({ tipo }) => tipo === 'pantalla')?.miniatura ?? null;
  return fuenteElegida.miniatura ?? loaded ?? null;
}
