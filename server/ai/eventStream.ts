import type { Background } from '../background';
import { Refusal } from '../refusal';

/** What a proxy or a page may take for a dead connection. */
const SIGN_OF_LIFE = 15_000;

interface Streamed {
  background: Background;
  label: string;
  /** The work goes on to its end when whoever asked has left. */
  outlives?: boolean;
}

/** The work behind such an answer, which may outlive it. */
export const workBehind = new WeakMap<Response, Promise<void>>();

export type Send = (event: Record<string, unknown>) => void;

/**
 * An answer that is told while it is being made: lines "data: " with an event each, the last one "[DONE]". Where
 * the work fails, its last event is {error, code}, and "[DONE]" never comes.
 */
export function eventStream(
  { background, label, outlives = false }: Streamed,
  work: (send: Send, signal: AbortSignal) => Promise<void>,
): Response {
  const encoder = new TextEncoder();
  const left = new AbortController();
  let finish = () => {};
  const done = new Promise<void>((resolve) => {
    finish = resolve;
  });
  let write: (text: string) => void = () => {};
  const body = new ReadableStream<Uint8Array>({
    start(controller) {
      write = (text) => {
        if (!left.signal.aborted) controller.enqueue(encoder.encode(text));
      };
      const beat = setInterval(() => write(': \n\n'), SIGN_OF_LIFE);
      const send: Send = (event) => write(`data: ${JSON.stringify(event)}\n\n`);
      background.run(label, async (stopping) => {
        const signal = outlives ? stopping : AbortSignal.any([stopping, left.signal]);
        try {
          await work(send, signal);
          write('data: [DONE]\n\n');
        } catch (error) {
          if (signal.aborted) return;
          send(wordsFor(error, label));
        } finally {
          clearInterval(beat);
          if (!left.signal.aborted) controller.close();
          finish();
        }
      });
    },
    cancel: () => left.abort(),
  });
  const response = new Response(body, {
    headers: {
      'content-type': 'text/event-stream; charset=utf-8',
      'cache-control': 'no-store',
      // A proxy would collect the answer and pass it on in one piece.
      'x-accel-buffering': 'no',
    },
  });
  workBehind.set(response, done);
  return response;
}

function wordsFor(error: unknown, label: string) {
  if (error instanceof Refusal) return { error: error.message, code: error.code };
  console.error(`[${label}]`, error);
  return { error: 'Algo falló en el servidor. Probá de nuevo.' };
}
