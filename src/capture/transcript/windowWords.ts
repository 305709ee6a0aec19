import { type Token, transcribirConTiempos, transcribirVentana } from '../../backend/calls/speech';
import { transcriptPlainText } from '../../items/transcript';
import type { TimedText } from '../../records/speech';
import type { VoiceMark } from '../../records/voice';
import { type DecodedAudio, decodeBlobsTo16k, encodeWavPcm16 } from '../audio';
import { esTextoSustancial, filtroDeEcos } from '../heardText';
import type { Diarizacion } from '../speakers/diarizacion';
import { aplicarCambioDeIdioma, type EstadoDeIdioma, transcribirConIdioma } from './language';
import { armarPrompt } from './prompt';
import type { RecordingWindow } from './queue';
import { esVentanaMuda } from './silence';
import type { Transcript } from './transcript';

/** What became of the windows of a recording. Each attempt counts. */
export const zeroedStats = () => ({
  ventanas: 0,
  subidas: 0,
  mudas: 0,
  sinVoz: 0,
  segundos: 0,
  segundosSubidos: 0,
  ecos: 0,
});
export type WindowStats = ReturnType<typeof zeroedStats>;

/** Tells the user's own voice from others. Nothing of it may hold up or end a recording. */
export interface OwnVoice {
  /** A recording begins. */
  prepareVoiceFingerprint(): void;
  hasVoiceFingerprint(): boolean;
  markOwnVoice(
    samples: Float32Array,
    segments: readonly TimedText[],
    options: { desde: number },
  ): Promise<VoiceMark[] | null>;
}

/** A line of the transcript. */
export type Heard = Parameters<Transcript['appendTranscriptLine']>;

interface Listening {
  /** What was said before. */
  transcript: Pick<Transcript, 'text'>;
  idioma: EstadoDeIdioma;
  stats: WindowStats;
  detectarVoz(samples: Float32Array): Promise<{ voz: boolean }>;
  voice: OwnVoice;
  /** Finds out who says what, where that is wanted: a translation has no words with times. */
  speakers: Pick<Diarizacion, 'take'> | null;
  /** That of the recap, wherever the user is by now. */
  workspaceId(): string;
  token(): Token;
  /** The recording is in another language than the recap says. */
  onLanguage(): void;
  /** Somebody is really talking. */
  onSpeech(): void;
}

/** Turns windows into lines, or null where nobody speaks. What can't be done now is thrown, and the window kept. */
export function createListener(listening: Listening) {
  const { transcript, idioma, stats, speakers } = listening;
  const ecos = filtroDeEcos();

  async function send({ blobs, offset }: RecordingWindow, decoded: DecodedAudio | null) {
    const [first = new Blob()] = blobs;
    const audio = decoded ? encodeWavPcm16(decoded.samples) : first;
    const prompt = armarPrompt({ contexto: transcriptPlainText(transcript.text) });
    const heard = await transcribirConIdioma(idioma, async (asked) => {
      const options = { ...asked, traducirAlIngles: idioma.traduce, prompt };
      const [workspace, token] = [listening.workspaceId(), listening.token()];
      if (!speakers) return transcribirVentana(workspace, audio, token, options);
      const timed = await transcribirConTiempos(workspace, audio, token, options);
      speakers.take(offset, timed);
      return { ...timed, text: timed.transcript };
    });
    if (heard.nuevo) listening.onLanguage();
    if (heard.cambio) aplicarCambioDeIdioma(idioma, heard.cambio, listening.onLanguage);
    return heard;
  }

  /** Why a window needn't be sent, if so. What can't be decoded is sent as it is. */
  async function emptiness(decoded: DecodedAudio | null): Promise<'mudas' | 'sinVoz' | null> {
    if (!decoded) return null;
    if (esVentanaMuda(decoded.samples)) return 'mudas';
    return (await listening.detectarVoz(decoded.samples)).voz ? null : 'sinVoz';
  }

  return async function listen(window: RecordingWindow): Promise<Heard | null> {
    const read = await decodeBlobsTo16k(window.blobs);
    const decoded = read.samples.length > 0 ? read : null;
    const empty = await emptiness(decoded);
    stats.ventanas += 1;
    stats.segundos += read.durationSec;
    if (empty) {
      stats[empty] += 1;
      return null;
    }
    stats.subidas += 1;
    stats.segundosSubidos += read.durationSec;

    const { texto, segmentos } = await send(window, decoded);
    if (!texto.trim()) return null;
    if (!ecos.pasa(texto)) {
      stats.ecos += 1;
      return null;
    }
    if (esTextoSustancial(texto)) listening.onSpeech();
    const marks = decoded && (await markOwn(decoded.samples, segmentos, window.offset));
    return [texto, window.offset, segmentos, marks];
  };

  async function markOwn(samples: Float32Array, segments: TimedText[], desde: number) {
    const { voice } = listening;
    if (segments.length === 0 || !voice.hasVoiceFingerprint()) return null;
    try {
      return await voice.markOwnVoice(samples, segments, { desde });
    } catch (error) {
      console.warn('[rec] no se pudo marcar la voz propia:', error);
      return null;
    }
  }
}
