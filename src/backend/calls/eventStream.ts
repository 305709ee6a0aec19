import { authFetch, functionRequest, ServerFunctionError, type ServerReply } from '../caller';
import type { FunctionName } from '../contract';
import { trackBackendWrite } from '../dataChanged';
import { emitInsufficientBalance } from '../events';
import type { Token } from './request';

/** The answer ended before its last event: the connection broke, not the work behind it. */
export class CutStreamError extends Error {
  readonly incomplete = true;
}

/** The server gives a sign of life far more often, whatever it is busy with. */
const LONGEST_SILENCE_MS = 3 * 60_000;

/**
 * Calls a function that tells its answer while it makes it, and brings one event after the other. Ends when
 * the answer is whole; where the work behind it fails, that is the error.
 */
export async function* streamedCall<Event extends object>(
  name: FunctionName,
  fields: object,
  token: Token,
  signal: AbortSignal,
): AsyncGenerator<Event> {
  const [url, init] = functionRequest(name, fields as never, 'POST');
  trackBackendWrite(name);
  const response = await authFetch(url, token, { ...init, signal });
  if (!response.ok) {
    throw refusal((await response.json().catch(() => null)) ?? {}, response.status);
  }
  for await (const line of linesOf(response)) {
    if (!line.startsWith('data: ')) continue;
    const payload = line.slice('data: '.length).trim();
    if (payload === '[DONE]') return;
    const event = parse(payload);
    if (typeof event?.error === 'string') throw refusal(event, response.status);
    // One event that can't be read doesn't end the others.
    if (event) yield event as Event;
  }
  throw new CutStreamError('The answer was cut off');
}

function refusal(reply: ServerReply, status: number): Error {
  const message = reply.error || `HTTP ${status}`;
  emitInsufficientBalance(message);
  return new ServerFunctionError(message, status, reply);
}

function parse(payload: string): ServerReply | null {
  try {
    return JSON.parse(payload);
  } catch {
    return null;
  }
}

/** The finished lines of a reply, as they arrive. Letters may be split between two blocks of bytes. */
async function* linesOf(response: Response): AsyncGenerator<string> {
  const reader = response.body?.getReader();
  if (!reader) return;
  const decoder = new TextDecoder();
  let rest = '';
  try {
    while (true) {
      const { done, value } = await nextBytes(reader).catch((cause) => {
        throw new CutStreamError('The connection broke', { cause });
      });
      if (done) return;
      const lines = (rest + decoder.decode(value, { stream: true })).split('\n');
      rest = lines.pop() ?? '';
      yield* lines;
    }
  } finally {
    reader.cancel().catch(() => {});
  }
}

/** A connection can be dead without anybody being told. */
function nextBytes(reader: ReadableStreamDefaultReader<Uint8Array<ArrayBuffer>>) {
  let silence: ReturnType<typeof setTimeout>;
  const isDead = new Promise<never>((_, reject) => {
    silence = setTimeout(() => reject(new Error('Silence')), LONGEST_SILENCE_MS);
  });
  return Promise.race([reader.read(), isDead]).finally(() => clearTimeout(silence));
}
