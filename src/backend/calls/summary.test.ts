import { createServer, type Server, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { eventBus } from '../events';
import { type SummaryOptions, summarizeMeeting } from './summary';

let server: Server;
/** What the server does with the next request. */
let reply: (response: ServerResponse) => unknown;
let asked: { path?: string; token?: string; body: unknown };

vi.mock('../config', async (original) => ({
  ...(await original<object>()),
  get FUNCTIONS_BASE_URL() {
    return `http://127.0.0.1:${(server.address() as AddressInfo).port}`;
  },
}));

beforeAll(async () => {
  server = createServer(async (request, response) => {
    const parts: Buffer[] = [];
    for await (const part of request) parts.push(part);
    const { url: path, headers } = request;
    const body = JSON.parse(Buffer.concat(parts).toString());
    asked = { path, token: headers.authorization, body };
    reply(response);
  });
  await new Promise<void>((ready) => server.listen(0, '127.0.0.1', ready));
});
afterAll(() => server.close());

type Heard = [name: string, ...said: unknown[]];
let heard: Heard[];
beforeEach(() => {
  heard = [];
});

/** Everything that is said until the end. */
function listen(options?: SummaryOptions) {
  let cancel: AbortController | undefined;
  const end = new Promise<void>((resolve) => {
    const hear =
      (name: string, isEnd = false) =>
      (...said: unknown[]) => {
        heard.push([name, ...said]);
        if (isEnd) resolve();
      };
    cancel = summarizeMeeting(7, 'w', 'mi-token', options, {
      onChunk: hear('chunk'),
      onProgress: hear('progress'),
      onTranscripcion: hear('transcription'),
      onDone: hear('done', true),
      onError: hear('error', true),
    });
  });
  return { end, cancel };
}

const event = (data: unknown) => `data: ${JSON.stringify(data)}\n`;
const delta = (content: string) => event({ choices: [{ delta: { content } }] });

test('the text is told as it grows, cleaned, with what goes on beside it', async () => {
  reply = (response) => {
    response.write(event({ pipeline: { hechos: 1, total: 3 } }) + event({ transcription: 'Hola' }));
    response.write(`: ping\n\ndata: {roto\n${event(null)}${event({ transcription: ' ' })}`);
    response.write(delta('Hola') + delta(' mundo'));
    response.write(event({ final_summary: '- Ir — tbd', name: 'Norte' }) + delta('\n- Ya'));
    response.end(`data: [DONE]\n${delta('tarde')}`);
  };
  await listen({ customInstructions: 'breve' }).end;
  expect(heard).toEqual([
    ['progress', { hechos: 1, total: 3 }],
    ['transcription', 'Hola'],
    ['chunk', 'Hola', 'Hola'],
    ['chunk', ' mundo', 'Hola mundo'],
    ['chunk', '', '- Ir'],
    ['chunk', '\n- Ya', '- Ir\n- Ya'],
    ['done', '- Ir\n- Ya', 'Norte'],
  ]);
  expect(asked).toEqual({
    path: '/summarize-meeting',
    token: 'Bearer mi-token',
    body: {
      meeting_id: 7,
      workspace_id: 'w',
      length: 'balanced',
      template: 'structured',
      custom_instructions: 'breve',
      template_structure: '',
    },
  });
});

test('events and letters arrive whole, wherever the network splits them', async () => {
  reply = async (response) => {
    for (const byte of Buffer.from(`${delta('Acción: 🖥')}data: [DONE]\n`)) {
      response.write(Buffer.from([byte]));
      await new Promise(setImmediate);
    }
    response.end();
  };
  await listen().end;
  expect(heard).toEqual([
    ['chunk', 'Acción: 🖥', 'Acción: 🖥'],
    ['done', 'Acción: 🖥', undefined],
  ]);
});

test.each([
  ['ends early', (response: ServerResponse) => response.end('data: [DONE]')],
  ['breaks off', (response: ServerResponse) => setTimeout(() => response.destroy(), 20)],
])('a stream that %s is being finished in the background', async (_, stop) => {
  reply = (response) => {
    response.write(delta('Hola'));
    stop(response);
  };
  await listen().end;
  expect(heard).toEqual([
    ['chunk', 'Hola', 'Hola'],
    ['error', expect.objectContaining({ incomplete: true })],
  ]);
});

test('a refusal says why, and whether the credit is used up', async () => {
  const warned = vi.fn();
  eventBus.on('openrouter:insufficient_balance', warned);
  reply = (response) => {
    response.writeHead(503).end(JSON.stringify({ error: 'No balance', code: 'sin_ia' }));
  };
  await listen().end;
  reply = (response) => response.writeHead(500).end('<html>');
  await listen().end;
  expect(heard).toEqual([
    ['error', expect.objectContaining({ message: 'No balance', code: 'sin_ia', status: 503 })],
    ['error', expect.objectContaining({ message: 'HTTP 500', status: 500 })],
  ]);
  expect(warned.mock.calls).toEqual([['No balance']]);
});

test('where the work fails in the middle, the error says why', async () => {
  reply = (response) => response.end(delta('Hola') + event({ error: 'Se cortó', code: 'x' }));
  await listen().end;
  const [, [, error]] = heard as [Heard, Heard];
  expect(error).toMatchObject({ message: 'Se cortó', code: 'x' });
  expect(error).not.toHaveProperty('incomplete');
});

test('after cancelling nothing more is said', async () => {
  const closed = new Promise((resolve) => {
    reply = (response) => {
      response.on('close', resolve);
      response.write(delta('Hola') + delta(' mundo'));
    };
  });
  const { cancel } = listen();
  await vi.waitFor(() => expect(heard).toHaveLength(2));
  cancel?.abort();
  await closed;
  await new Promise((resolve) => setTimeout(resolve, 20));
  expect(heard).toHaveLength(2);
});

test('a callback that fails costs one event, and a failing end is an error', async () => {
  reply = (response) => response.end(`${delta('a')}${delta('b')}data: [DONE]\n`);
  const texts: string[] = [];
  const error = await new Promise<Error>((resolve) => {
    summarizeMeeting(7, 'w', 't', undefined, {
      onChunk(_, text) {
        texts.push(text);
        throw new Error('no se pudo mostrar');
      },
      onDone() {
        throw new Error('no se pudo guardar');
      },
      onError: resolve,
    });
  });
  expect(texts).toEqual(['a', 'ab']);
  expect(error.message).toBe('no se pudo guardar');
});
