import { constants, setPriority } from 'node:os';
import { setImmediate as nextTurn } from 'node:timers/promises';
import type { Segment, Whisper, WhisperFullParams } from '@napi-rs/whisper';
import type { TimedText, Transcript } from '../../src/records/speech';
import type { EngineReply, EngineRequest } from './engine';
import { fromWords } from './fromWords';

const [, , model = '', threads] = process.argv;
const RATE = 16_000;
/** It hears half a minute at a time. */
const LONGEST_SEGMENT = 29;
const TOKENS_A_SECOND = 20;

type Library = typeof import('@napi-rs/whisper');

let whisper: Whisper | undefined;
/** Kept between two pieces: the engine still tells what it heard after it has returned. */
let params: WhisperFullParams | undefined;

async function start(): Promise<void> {
  const send = (message: unknown) => process.send?.(message);
  process.once('disconnect', () => process.exit());
  // People who look at the same machine's pages come first.
  setPriority(constants.priority.PRIORITY_BELOW_NORMAL);
  const library: Library | null = await import('@napi-rs/whisper').catch(() => null);
  send({ works: library !== null });
  if (!library) return;
  process.on('message', (request: EngineRequest | 'load') => {
    if (request === 'load') return send({ works: isLoadable(library) });
    answer(library, request)
      .catch((error): EngineReply => ({ failed: String(error) }))
      .then(send);
  });
}

async function answer(library: Library, request: EngineRequest): Promise<EngineReply> {
  const samples = readSound(library, request);
  if (!samples) return { unreadable: true };
  return { transcript: await transcribe(library, load(library), samples, request) };
}

function load(library: Library): Whisper {
  whisper ??= new library.Whisper(model, { useGpu: false });
  return whisper;
}

function isLoadable(library: Library): boolean {
  try {
    return load(library) !== undefined;
  } catch (error) {
    console.error('[speech] model:', error);
    return false;
  }
}

function readSound({ decodeAudio }: Library, { audio, name }: EngineRequest): Float32Array | null {
  try {
    return decodeAudio(audio, name);
  } catch {
    return null;
  }
}

async function transcribe(
  library: Library,
  engine: Whisper,
  samples: Float32Array,
  { language, translate, prompt, words }: EngineRequest,
): Promise<Transcript> {
  const seconds = samples.length / RATE;
  const { Whisper, WhisperFullParams, WhisperSamplingStrategy } = library;
  params ??= new WhisperFullParams(WhisperSamplingStrategy.Greedy);
  params.nThreads = Number(threads);
  params.printProgress = false;
  params.noContext = true;
  // Otherwise it listens once more to what follows the last sentence, which is silence. Times of words need that.
  params.singleSegment = !words && seconds < LONGEST_SEGMENT;
  // One that repeats itself never stops by itself, and everybody waits for it. Nobody speaks so fast.
  params.maxTokens = Math.ceil(TOKENS_A_SECOND * Math.max(1, seconds));
  params.language = Whisper.langId(language) >= 0 ? language : 'auto';
  params.translate = translate;
  params.initialPrompt = prompt;
  // It always listens to half a minute; the rest of a shorter piece would be silence. 50 steps are a second.
  params.audioCtx = Math.min(1500, Math.ceil(seconds * 50) + 128);
  params.tokenTimestamps = words;
  params.splitOnWord = words;
  params.maxLen = words ? 1 : 0;
  const heard: Segment[] = [];
  params.onNewSegment = (segment) => heard.push(segment);
  engine.full(params, withSilenceBehind(samples));
  // What was heard is told once the engine has returned.
  await nextTurn();
  await nextTurn();

  const pieces = heard
    .filter(({ text }) => text)
    .map(({ text, start, end }) => ({ text, ...within(seconds, start / 100, end / 100) }));
  const spoken = translate ? 'en' : Whisper.lang(engine.fullLangId);
  return { ...(words ? fromWords(pieces) : plain(pieces)), language: spoken };
}

const plain = (segments: TimedText[]) => ({
  text: segments.map(({ text }) => text).join(' '),
  segments,
  words: [],
});

const within = (seconds: number, start: number, end: number) => ({
  start: Math.min(start, seconds),
  end: Math.min(end, seconds),
});

/**
 * It stops at a sentence that ends in the last second of the sound, whatever is said after it, and refuses what is
 * shorter than a second. So silence follows.
 */
function withSilenceBehind(samples: Float32Array): Float32Array {
  const padded = new Float32Array(Math.max(samples.length + RATE * 0.9, RATE * 1.1));
  padded.set(samples);
  return padded;
}

await start();
