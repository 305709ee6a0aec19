import { createHash } from 'node:crypto';
import { createServer, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';

/**
 * How a request goes wrong: a status, no answer at all, or one that stalls, breaks off, is withheld or reaches its
 * limit in the middle, or that never ends. With 'whole' it comes in one piece, though a stream was asked for.
 */
export type Trouble =
  | number
  | { status: number; after?: string; code?: string }
  | 'silent'
  | 'stall'
  | 'cut'
  | 'length'
  | 'content_filter'
  | 'endless'
  | 'whole';

/** How real models tell what they were asked for. */
export const HABITS = {
  thinks: (answer: string) =>
    `<think>\nThe user wants [something]. {Let me} look at it first.\n</think>\n\n${answer}`,
  wraps: (answer: string) =>
    `Claro, acá está:\n\n\`\`\`markdown\n${answer}\n\`\`\`\n\n¿Querés que ajuste algo?`,
  refuses: () => "I'm sorry, but I can't help with that request.",
  says_nothing: () => ' \n \n',
} satisfies Record<string, (answer: string) => string>;

export interface Asked {
  path: string;
  /** The words of all messages, or the fields of a form. */
  text: string;
  hasImage: boolean;
  /** Of the sound, the same each time that it is sent. */
  sound: string;
}

export interface FakeModel {
  /** Stands for AI_URL and SPEECH_URL alike. */
  url: string;
  asked: Asked[];
  /** What it answers from now on; the reply may depend on what was asked. */
  says(answer: string | ((asked: Asked) => string)): void;
  /** How the coming requests go wrong, one after the other. After them it works again. */
  fails(...troubles: Trouble[]): void;
  stop(): Promise<void>;
}

interface Options {
  port?: number;
  /** Milliseconds between two pieces of a streamed answer. */
  pause?: number;
}

/** A model that runs nowhere: chat completions and transcriptions as tests need them. */
export async function startFakeModel({ port = 0, pause = 0 }: Options = {}): Promise<FakeModel> {
  const asked: Asked[] = [];
  const troubles: Trouble[] = [];
  let answer: (asked: Asked) => string = () => 'Quedamos en mandar la propuesta el viernes.';

  const server = createServer(async (request, response) => {
    const bytes = Buffer.concat(await request.toArray());
    const body = bytes.toString();
    const isSpeech = /\/audio\//.test(request.url ?? '');
    const question: Asked = {
      path: request.url ?? '',
      text: isSpeech ? fieldsOf(body) : wordsOf(body),
      hasImage: body.includes('"image_url"'),
      sound: isSpeech ? soundOf(bytes) : '',
    };
    asked.push(question);
    if (!isSpeech && textsOf(body).some((text) => text === '')) {
      return sendJson(response, { error: { message: 'messages: text must be non-empty' } }, 400);
    }

    const trouble = troubles.shift();
    if (trouble === 'silent') return;
    if (typeof trouble === 'number' || typeof trouble === 'object') {
      const { status, after, code } = typeof trouble === 'object' ? trouble : { status: trouble };
      if (after !== undefined) response.setHeader('retry-after', after);
      return sendJson(response, { error: { message: 'as the test wanted', code } }, status);
    }
    const text = answer(question);
    if (isSpeech) return trouble ? response.destroy() : sendJson(response, transcriptionOf(text));
    if (trouble === 'whole') {
      const message = { role: 'assistant', content: text };
      return sendJson(response, { choices: [{ message, finish_reason: 'stop' }] });
    }
    await stream(response, text, { pause, trouble });
  });
  await new Promise<void>((resolve) => server.listen(port, '127.0.0.1', resolve));

  return {
    url: `http://127.0.0.1:${(server.address() as AddressInfo).port}/v1`,
    asked,
    says(given) {
      answer = typeof given === 'string' ? () => given : given;
    },
    fails: (...given) => void troubles.push(...given),
    stop: () =>
      new Promise((resolve) => {
        server.close(() => resolve());
        server.closeAllConnections();
      }),
  };
}

function sendJson(response: ServerResponse, body: unknown, status = 200): void {
  response.writeHead(status, { 'content-type': 'application/json' }).end(JSON.stringify(body));
}

async function stream(
  response: ServerResponse,
  text: string,
  { pause, trouble }: { pause: number; trouble: string | undefined },
): Promise<void> {
  response.writeHead(200, { 'content-type': 'text/event-stream' });
  const send = (event: unknown) => response.write(`data: ${JSON.stringify(event)}\n\n`);
  const pieces = text.match(/\s*\S+\s*?/g) ?? [];
  const sent = trouble ? pieces.slice(0, Math.ceil(pieces.length / 2)) : pieces;
  for (const content of sent) {
    send({ choices: [{ delta: { content } }] });
    if (pause) await new Promise((resolve) => setTimeout(resolve, pause));
  }
  if (trouble === 'stall') return;
  if (trouble === 'cut') return void setTimeout(() => response.destroy(), 20);
  while (trouble === 'endless' && !response.destroyed) {
    send({ choices: [{ delta: { content: ' Y esto también es importante.'.repeat(20) } }] });
    await new Promise((resolve) => setTimeout(resolve, 1));
  }
  send({ choices: [{ delta: {}, finish_reason: trouble ?? 'stop' }] });
  response.end('data: [DONE]\n\n');
}

/** Half a second a word. */
function transcriptionOf(text: string) {
  const words = text.split(/\s+/).map((word, index) => ({
    word,
    start: index / 2,
    end: (index + 1) / 2,
  }));
  const segments = [{ id: 0, start: 0, end: words.length / 2, text }];
  return { text, language: 'spanish', duration: words.length / 2, segments, words };
}

function textsOf(body: string): (string | undefined)[] {
  const { messages = [] } = JSON.parse(body) as { messages?: { content: unknown }[] };
  return messages
    .flatMap(({ content }) => (Array.isArray(content) ? content : [{ text: content }]))
    .map((piece: { text?: string }) => piece.text);
}

const wordsOf = (body: string): string =>
  textsOf(body)
    .map((text) => text ?? '')
    .join('\n');

function soundOf(form: Buffer): string {
  const start = form.indexOf('filename=');
  const sound = form.subarray(start, form.indexOf('\r\n--', start));
  return createHash('sha256').update(sound).digest('hex');
}

const fieldsOf = (form: string): string =>
  [...form.matchAll(/name="([^"]+)"\r\n\r\n([^\r]*)/g)]
    .map(([, name, value]) => `${name}=${value}`)
    .join('\n');
