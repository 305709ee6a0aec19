import { productoPunto } from '../../records/voice';
import { activateAudioSession, CAPTURE_CONSTRAINTS, deactivateAudioSession } from '../audio';
import { decodeAudioTo16k } from '../audio/decode';
import { devices } from '../session/sources/microphone';
import { embedVoice } from './embedding';
import { promedio } from './vectors';

const RATE = 16_000;
const SHORTEST = 2 * RATE;
const LONGEST = 12 * RATE;
const LEAST_ALIKE = 0.5;
const TYPES = ['audio/webm;codecs=opus', 'audio/webm', 'audio/mp4', 'audio/ogg'];

export const esFraseCorta = (samples: Float32Array | null | undefined): boolean =>
  !samples || samples.length < SHORTEST;

export type EnrollmentRecorder = Awaited<ReturnType<typeof openEnrollmentRecorder>>;

/** The microphone, for one sentence after the other. */
export async function openEnrollmentRecorder() {
  await activateAudioSession();
  const stream = await devices()
    .getUserMedia(CAPTURE_CONSTRAINTS)
    .catch(async (error) => {
      await deactivateAudioSession();
      throw error;
    });
  const context = listenTo(stream);
  const mimeType = TYPES.find((type) => MediaRecorder.isTypeSupported(type));
  let sentence: { recorder: MediaRecorder; pieces: Blob[] } | null = null;

  function stop(): Promise<Blob> | null {
    const ended = sentence;
    sentence = null;
    if (!ended) return null;
    return new Promise((resolve) => {
      const hand = () => resolve(new Blob(ended.pieces, { type: mimeType ?? 'audio/webm' }));
      if (ended.recorder.state === 'inactive') return hand();
      ended.recorder.onstop = hand;
      ended.recorder.stop();
    });
  }

  return {
    analizador: context?.analyser ?? null,
    empezar(): void {
      const pieces: Blob[] = [];
      const recorder = new MediaRecorder(stream, mimeType ? { mimeType } : {});
      recorder.ondataavailable = ({ data }) => {
        if (data.size > 0) pieces.push(data);
      };
      recorder.start();
      sentence = { recorder, pieces };
    },
    /** The sentence, at 16 kHz. */
    async terminar(): Promise<Float32Array | null> {
      const sound = await stop();
      return sound && (await decodeAudioTo16k(sound)).samples;
    },
    cerrar(): void {
      void stop();
      for (const track of stream.getTracks()) track.stop();
      context?.close();
      void deactivateAudioSession();
    },
  };
}

/** Only to show how loud it is: without it, the sentences are recorded all the same. */
function listenTo(stream: MediaStream) {
  try {
    const context = new AudioContext();
    void context.resume().catch(() => {});
    const analyser = context.createAnalyser();
    analyser.fftSize = 512;
    context.createMediaStreamSource(stream).connect(analyser);
    return { analyser, close: () => void context.close().catch(() => {}) };
  } catch {
    return null;
  }
}

/** Some sentences have to be read again: `frases` are their places. */
export class FrasesPorRepetir extends Error {
  override readonly name = 'FrasesPorRepetir';
  constructor(
    readonly motivo: 'frase muy corta' | 'frase distinta de las demás',
    readonly frases: readonly number[],
  ) {
    super(motivo);
  }
}

const placesWhere = <Item>(list: readonly Item[], isSo: (item: Item) => boolean): number[] =>
  list.flatMap((item, place) => (isSo(item) ? [place] : []));

/** One voice of several sentences, if one person read them all. */
export async function buildEnrollmentVector(sentences: readonly (Float32Array | undefined)[]) {
  const short = placesWhere(sentences, esFraseCorta);
  if (short.length > 0) throw new FrasesPorRepetir('frase muy corta', short);
  const vectors: number[][] = [];
  for (const samples of sentences) {
    if (samples) vectors.push(await embedVoice(samples.subarray(0, LONGEST)));
  }
  const vector = promedio(vectors) ?? [];
  const coherencia = vectors.map((each) => productoPunto(each, vector));
  const unlike = placesWhere(coherencia, (likeness) => !(likeness >= LEAST_ALIKE));
  if (unlike.length > 0) throw new FrasesPorRepetir('frase distinta de las demás', unlike);
  return { vector, coherencia };
}
