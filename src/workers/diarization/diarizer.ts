import type { DiarizationAnswer, DiarizationRequest } from '../../capture/speakers/messages';
import type { DiarizationOptions } from '../../capture/speakers/options';
import { clusterAssign } from './clustering';
import type { SpeechSegment } from './constraints';
import { embedSegments } from './embedding';
import { emitLive, type LiveState, labelled, liveFinish, newLiveState } from './live';
import { logDiar } from './log';
import { createModels } from './models';
import { RATE, segmentAudio } from './segmentation';
import type { Say } from './steps';

/** The model tells three voices apart, and was made for ten seconds. */
const PIECE = 10 * RATE;

/** Finds who speaks when, in a whole recording or while it goes on. */
export function createDiarizer(base: string, answer: (message: DiarizationAnswer) => void) {
  const say: Say = (stage, detail) => {
    logDiar(stage, detail);
    answer({ type: 'stage', stage, detail });
  };
  const loading = createModels(base, say);
  let live: LiveState | null = null;

  async function run(audio: Float32Array, opts: DiarizationOptions = {}): Promise<void> {
    await loading.ensureModels();
    say('segment', 'Detectando voz y tramos por hablante…');
    const segments: SpeechSegment[] = [];
    for (let from = 0, chunk = 0; from < audio.length; from += PIECE, chunk++) {
      segments.push(...(await hear(audio.subarray(from, from + PIECE), from / RATE, chunk, opts)));
    }
    const durationSec = audio.length / RATE;
    if (segments.length === 0) {
      return answer({ type: 'result', segments: [], numSpeakers: 0, centroids: [], durationSec });
    }
    const count = segments.length;
    say('embed', `Extrayendo huella de voz de ${count} tramos…`);
    const vectors = await embedSegments(loading.models.embedding, audio, segments, (done) => {
      if (done % 4 === 0) say('embed', `Huella de voz ${done + 1}/${count}…`);
    });
    say('cluster', 'Agrupando voces (misma persona)…');
    const { labels, cents } = clusterAssign(vectors, segments, opts);
    answer({
      type: 'result',
      segments: labelled(segments, labels),
      numSpeakers: cents.length,
      centroids: cents.map((vector) => [...vector]),
      durationSec,
    });
  }

  /** The speech in one piece, with the times of the whole. */
  async function hear(
    audio: Float32Array,
    offset: number,
    chunk: number,
    opts: DiarizationOptions,
  ): Promise<SpeechSegment[]> {
    const found = await segmentAudio(loading.models.segmentation, audio, opts);
    logDiar('tramos:', found.segments.length, 'de', found.rawCount);
    return found.segments.map((segment) => ({
      ...segment,
      chunk,
      start: segment.start + offset,
      end: segment.end + offset,
    }));
  }

  async function liveChunk(audio: Float32Array, offset: unknown): Promise<void> {
    live ??= newLiveState();
    const state = live;
    const from = typeof offset === 'number' ? offset : state.offset;
    const segments = await hear(audio, 0, state.chunkSeq, state.opts);
    const vectors = await embedSegments(loading.models.embedding, audio, segments);
    state.chunkSeq += 1;
    state.segs.push(
      ...segments.map((each) => ({ ...each, start: each.start + from, end: each.end + from })),
    );
    state.embs.push(...vectors);
    state.offset = Math.max(state.offset, from + audio.length / RATE);
    answer(emitLive(state));
  }

  return {
    async handle(message: DiarizationRequest): Promise<void> {
      switch (message.type) {
        case 'preload':
          await loading.ensureModels();
          return answer({ type: 'ready' });
        case 'run':
          return run(message.payload.audio, message.payload.opts);
        case 'live-init':
          await loading.ensureModels();
          live = newLiveState(message.payload?.opts);
          return answer({ type: 'ready' });
        case 'live-chunk':
          return liveChunk(message.payload.audio, message.payload.offset);
        case 'live-finish': {
          const ended = live ?? newLiveState();
          live = null;
          return answer({ type: 'result', ...liveFinish(ended) });
        }
      }
    },
  };
}
