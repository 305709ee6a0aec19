import { z } from 'zod';
import type { Transcript } from '../../src/records/speech';
import { Refusal, refuse } from '../refusal';
import type { Settings } from '../settings';
import type { Speech, SpeechWindow } from './speech';

type OutsideSettings = Pick<Settings, 'speechKey' | 'speechModel'> & { speechUrl: string };

/** The recorder sends one window after the other: one that hangs keeps all others waiting. */
const LONGEST = 60_000;
const LONGEST_REASON = 200;

const times = { start: z.number().catch(0), end: z.number().catch(0) };
const reply = z.object({
  text: z.string(),
  language: z.string().nullish(),
  duration: z.coerce.number().catch(0),
  segments: z.array(z.object({ ...times, text: z.string() })).nullish(),
  words: z.array(z.object({ ...times, word: z.string() })).nullish(),
});

/** A service that speaks the usual `/audio/transcriptions` form. */
export function outsideSpeech(settings: OutsideSettings): Speech {
  return {
    state: async () => ({ state: 'ready' }),
    prepare() {},
    async stop() {},
    transcribe: (window) => transcribe(settings, window),
  };
}

async function transcribe(
  { speechUrl, speechKey, speechModel }: OutsideSettings,
  window: SpeechWindow,
): Promise<Transcript> {
  const limit = AbortSignal.timeout(LONGEST);
  const send = (audio: Blob) =>
    fetch(addressFor(speechUrl, window.translate), {
      method: 'POST',
      headers: speechKey ? { authorization: `Bearer ${speechKey}` } : {},
      body: formOf({ ...window, audio }, speechModel ?? 'whisper-1'),
      signal: AbortSignal.any([limit, window.signal]),
    });
  try {
    const response = await send(window.audio);
    if (response.ok) return transcriptOf(reply.parse(await response.json()), window.translate);
    const failure = failureOf(response.status, await response.text());
    if (failure.status !== 415) throw failure;
    // The sound, or everything: a wrong name of a model is answered in the same way.
    const ofSilence = await send(new Blob([silence()], { type: 'audio/wav' }));
    if (ofSilence.ok) throw failure;
    const other = failureOf(ofSilence.status, await ofSilence.text());
    if (other.status !== 415) throw other;
    return refuse(501, REFUSES_ALL, undefined, other.fields);
  } catch (error) {
    if (error instanceof Refusal) throw error;
    window.signal.throwIfAborted();
    if (limit.aborted) {
      refuse(504, 'El servicio de transcripción no respondió a tiempo (timeout).');
    }
    console.error('[speech]', error);
    return refuse(502, 'El servicio de transcripción no responde (502).');
  }
}

function addressFor(url: string, translate: boolean): string {
  const address = /\/audio\/\w+$/.test(url) ? url : `${url}/audio/transcriptions`;
  return translate ? address.replace(/transcriptions$/, 'translations') : address;
}

function formOf({ audio, language, prompt, words, translate }: SpeechWindow, model: string) {
  const form = new FormData();
  const ending = /mp4|m4a|aac/.test(audio.type)
    ? 'mp4'
    : (/webm|ogg/.exec(audio.type)?.[0] ?? 'wav');
  form.set('file', audio, `window.${ending}`);
  form.set('model', model);
  form.set('response_format', 'verbose_json');
  if (language && !translate) form.set('language', language);
  if (prompt) form.set('prompt', prompt);
  form.append('timestamp_granularities[]', 'segment');
  if (words) form.append('timestamp_granularities[]', 'word');
  return form;
}

function transcriptOf(given: z.infer<typeof reply>, translate: boolean): Transcript {
  const text = given.text.trim();
  const whole = text ? [{ start: 0, end: given.duration, text }] : [];
  return {
    text,
    segments: given.segments?.map((part) => ({ ...part, text: part.text.trim() })) ?? whole,
    words: given.words ?? [],
    language: translate ? 'en' : codeOf(given.language ?? ''),
  };
}

/** Some services answer "spanish", others "es". */
function codeOf(language: string): string | null {
  if (language.length === 2) return language.toLowerCase();
  const names = new Intl.DisplayNames(['en'], { type: 'language' });
  const letters = [...'abcdefghijklmnopqrstuvwxyz'];
  const codes = letters.flatMap((first) => letters.map((second) => first + second));
  return codes.find((code) => names.of(code)?.toLowerCase() === language.toLowerCase()) ?? null;
}

const REFUSES_ALL =
  'El servicio de transcripción rechaza todo lo que se le manda: revisá SPEECH_MODEL.';

/** In the service's own words, which no two of them put in the same place. */
function reasonOf(body: string): string | null {
  try {
    const { error, message, detail } = JSON.parse(body);
    const reason = [error?.message, error, message, detail].find(
      (text) => typeof text === 'string',
    );
    return reason?.slice(0, LONGEST_REASON) || null;
  } catch {
    return null;
  }
}

/** A second of it, which any service can read. */
function silence(): Uint8Array<ArrayBuffer> {
  const [rate, head] = [16_000, 44];
  const file = Buffer.alloc(head + 2 * rate);
  file.write('RIFF');
  file.writeUInt32LE(file.length - 8, 4);
  file.write('WAVEfmt ', 8);
  file.writeUInt32LE(16, 16);
  file.writeUInt16LE(1, 20);
  file.writeUInt16LE(1, 22);
  file.writeUInt32LE(rate, 24);
  file.writeUInt32LE(2 * rate, 28);
  file.writeUInt16LE(2, 32);
  file.writeUInt16LE(16, 34);
  file.write('data', 36);
  file.writeUInt32LE(file.length - head, 40);
  return new Uint8Array(file);
}

/**
 * What is wrong, in words by which the recorder tells a window that is worth sending again ("429", "502",
 * "timeout") from one that isn't.
 */
function failureOf(status: number, body: string): Refusal {
  console.error(`[speech] the service answered ${status}: ${body.slice(0, 500)}`);
  if (status === 429) {
    return new Refusal(429, 'El servicio de transcripción está saturado (429).');
  }
  if (status === 402) {
    return new Refusal(402, 'Al servicio de transcripción no le queda saldo (402).');
  }
  if (status === 401 || status === 403) {
    return new Refusal(501, 'El servicio de transcripción no acepta la clave: revisá SPEECH_KEY.');
  }
  if (status === 404) {
    return new Refusal(501, 'En esa dirección no hay transcripción: revisá SPEECH_URL.');
  }
  if (status < 500) {
    const reason = reasonOf(body);
    const fields = reason ? { reason } : {};
    return new Refusal(
      415,
      'El servicio de transcripción no pudo leer ese audio.',
      undefined,
      fields,
    );
  }
  return new Refusal(502, 'El servicio de transcripción no responde (502).');
}
