import { type Token, transcribirConTiempos } from '../../backend/calls/speech';
import { type SpeakerCentroid, YO } from '../../records/voice';
import { decodeBlobsTo16k, encodeWavPcm16 } from '../audio';
import { contarPalabras } from '../heardText';
import { diarizarEnWorker, type OnStage } from './batchRun';
import { type SpeakerNames, type TextUnit, textOf, transcriptConHablantes } from './labelledText';
import { logDiarFinalize } from './log';
import type { DiarizationResult } from './messages';
import type { DiarizationOptions } from './options';
import { hablantePropio, type OwnSpan } from './ownSpeaker';
import { hablanteConMasSolape } from './turns';
import { voiceprintMasParecido } from './voiceprints';

interface FinishedRecording {
  /** The windows of the recording, in order. */
  audioBlobs?: readonly Blob[];
  workspaceId: string;
  token: Token;
  language?: string;
  /** The text as it was written down window by window. */
  plainTranscript?: string;
  opts?: DiarizationOptions;
  /** What is at hand already. */
  precomputedDiar?: DiarizationResult | null;
  precomputedSegments?: readonly TextUnit[] | null;
  precomputedWords?: readonly TextUnit[] | null;
  manualNames?: SpeakerNames | null;
  /** When it was the user who spoke. */
  voices?: readonly OwnSpan[];
  onStage?: OnStage;
}

export interface DiarizedRecording {
  /** What was said, with who said it. */
  transcript: string;
  numSpeakers: number;
  centroids: number[][];
  speakers: SpeakerCentroid[];
}

/** Says who said what in a recording, or null where that can't be told. */
export async function diarizarGrabacion({
  audioBlobs = [],
  ...recording
}: FinishedRecording): Promise<DiarizedRecording | null> {
  const { precomputedDiar, precomputedSegments, precomputedWords, onStage } = recording;
  const atHand = firstFilled(precomputedWords, precomputedSegments);
  if (atHand.length === 0 && audioBlobs.length === 0) {
    return nothing('sin audio → nada que diarizar');
  }
  let samples: Float32Array = new Float32Array();
  if (!precomputedDiar || atHand.length === 0) {
    onStage?.('decode', 'Preparando el audio…');
    samples = (await decodeBlobsTo16k(audioBlobs)).samples;
    if (samples.length === 0) return nothing('audio vacío');
  }
  const [diarization, units] = await Promise.all([
    // The worker takes its samples away.
    precomputedDiar ?? diarizarEnWorker(samples.slice(), { opts: recording.opts ?? {}, onStage }),
    atHand.length > 0 ? atHand : transcribeAgain(samples, recording),
  ]);
  if (units.length === 0) {
    return nothing('sin texto → no se puede alinear, queda el transcript normal');
  }
  if (atHand.length === 0 && hasLostWords(units, recording.plainTranscript)) {
    console.warn(
      '[diar:finalize] la re-transcripción perdió contenido → mantengo la transcripción normal (sin hablantes)',
    );
    return null;
  }
  return label(units, diarization, recording);
}

function label(
  units: readonly TextUnit[],
  { segments, numSpeakers = 0, centroids = [] }: DiarizationResult,
  { manualNames, voices = [], onStage }: Omit<FinishedRecording, 'audioBlobs'>,
): DiarizedRecording {
  const own = hablantePropio(segments, voices);
  const speakers = centroids.map((centroid, speaker) => ({
    speaker,
    centroid,
    match: voiceprintMasParecido(centroid),
    ...(speaker === own && { yo: true }),
  }));
  logDiarFinalize(
    'sugerencias por voz (no aplicadas):',
    ...speakers.flatMap(({ speaker, match }) => (match ? [`${speaker} → ${match.name}`] : [])),
  );
  logDiarFinalize('tramos:', segments.slice(0, 60));
  logDiarFinalize(
    'hablante por unidad:',
    units.slice(0, 30).map((unit) => hablanteConMasSolape(unit, segments)),
  );
  onStage?.('merge', 'Asignando quién habla en cada tramo…');
  const names = { ...(own !== null && { [own]: YO }), ...manualNames };
  const transcript = transcriptConHablantes(units, segments, names);
  return { transcript, numSpeakers, centroids, speakers };
}

function nothing(why: string): null {
  logDiarFinalize(why);
  return null;
}

const firstFilled = (...lists: (readonly TextUnit[] | null | undefined)[]) =>
  lists.find((list) => list && list.length > 0) ?? [];

async function transcribeAgain(
  samples: Float32Array,
  { workspaceId, token, language = 'es', onStage }: Omit<FinishedRecording, 'audioBlobs'>,
): Promise<readonly TextUnit[]> {
  onStage?.('whisper', 'Transcribiendo con timestamps…');
  const audio = encodeWavPcm16(samples);
  const heard = await transcribirConTiempos(workspaceId, audio, token, { idioma: language });
  return firstFilled(heard.words, heard.segments);
}

const MOST_FORGIVEN = 30;

function hasLostWords(units: readonly TextUnit[], plainTranscript = ''): boolean {
  const before = contarPalabras(plainTranscript);
  return before > MOST_FORGIVEN && contarPalabras(textOf(units)) < 0.7 * before;
}
