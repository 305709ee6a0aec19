import type { TimedText, Transcript } from '../../records/speech';
import { esTextoSustancial } from '../heardText';

/** How many windows in a row must be in a language for the recording to be in it. */
const CONVINCING = 2;
/** Every so many windows the language is asked for anew: people change it. */
const ASK_AGAIN = 12;

export interface EstadoDeIdioma {
  /** What the recording is in, once it is known. */
  valor: string | null;
  /** Whether the text is translated to English. */
  traduce: boolean;
  /** What the recap says it is in. */
  paraElRecap: string | null;
  /** Another language that was heard, and how often in a row. */
  duda: { idioma: string; veces: number } | null;
  ventanas: number;
}

export const crearEstadoDeIdioma = (traducirA: string): EstadoDeIdioma => ({
  valor: null,
  traduce: traducirA === 'en',
  paraElRecap: traducirA || null,
  duda: null,
  ventanas: 0,
});

export interface WindowTranscription {
  texto: string;
  segmentos: TimedText[];
  /** The recording's language, where this window settled it. */
  nuevo?: string;
  /** The language to which the people have changed. */
  cambio?: string;
}

/** A known language helps the service with short windows, so it is found out once. */
export async function transcribirConIdioma(
  estado: EstadoDeIdioma,
  transcribe: (options: { idioma: string | null }) => Promise<Transcript>,
): Promise<WindowTranscription> {
  const asks = !estado.valor || estado.duda || estado.ventanas % ASK_AGAIN === ASK_AGAIN - 1;
  estado.ventanas += 1;
  const {
    text: texto,
    segments: segmentos,
    language,
  } = await transcribe({
    idioma: asks ? null : estado.valor,
  });
  const heard = { texto, segmentos };
  if (!asks || estado.traduce || !language || !esTextoSustancial(texto)) return heard;
  if (language === estado.valor) {
    estado.duda = null;
    return heard;
  }
  const veces = estado.duda?.idioma === language ? estado.duda.veces + 1 : 1;
  estado.duda = { idioma: language, veces };
  if (veces < CONVINCING) return heard;
  if (estado.valor) return { ...heard, cambio: language };
  fijar(estado, language);
  return { ...heard, nuevo: language };
}

export function aplicarCambioDeIdioma(
  estado: EstadoDeIdioma,
  cambio: string,
  guardar: () => void,
): void {
  fijar(estado, cambio);
  guardar();
}

function fijar(estado: EstadoDeIdioma, idioma: string): void {
  estado.valor = idioma;
  estado.paraElRecap = idioma;
  estado.duda = null;
}
