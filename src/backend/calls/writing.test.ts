/*
 * Checks the two streaming calls without a network: a generator set by each test stands in for the
 * server's stream, and the callbacks write what they are told into one shared list. A test sets
 * `answer` before it starts a call, then waits for the list to fill, because the call returns its
 * controller before a piece has been handed on.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { CutStreamError } from './eventStream';
import { type GenerationOptions, generateDocumentContent, streamAiRewrite } from './writing';

let answer: () => AsyncGenerator<object>;
// Only `streamedCall` is replaced. `CutStreamError` stays the real class, which the `instanceof`
// check in `told` depends on. The arrow looks up `answer` at each call, so tests can set it later.
vi.mock('./eventStream', async (original) => ({
  ...(await original<object>()),
  streamedCall: () => answer(),
}));

let heard: unknown[][];
const hear =
  (name: string) =>
  (...said: unknown[]) =>
    void heard.push([name, ...said]);
beforeEach(() => {
  heard = [];
});

const rewrite = () =>
  streamAiRewrite('w', '<p>a</p>', 'Mejor', null, {
    fullDocumentHtml: '',
    onContexto: hear('context'),
    onChunk: hear('piece'),
    onDone: hear('done'),
    onError: hear('error'),
  });

test('a rewrite tells where it looks, then its pieces, then its end', async () => {
  answer = async function* () {
    yield { contexto: { estado: 'buscando' } };
    yield { text: '<p>b' };
    yield { text: '</p>' };
  };
  rewrite();
  await vi.waitFor(() => expect(heard.at(-1)).toEqual(['done', '<p>b</p>']));
  expect(heard).toEqual([
    ['context', { estado: 'buscando' }],
    ['piece', '<p>b', '<p>b'],
    ['piece', '</p>', '<p>b</p>'],
    ['done', '<p>b</p>'],
  ]);
});

test('a connection that breaks is an error, and who cancels hears nothing more', async () => {
  answer = async function* () {
    yield { text: 'a' };
    throw new CutStreamError('cut');
  };
  rewrite();
  // Two entries: the piece 'a', then the error.
  await vi.waitFor(() => expect(heard).toHaveLength(2));
  expect(heard.at(-1)).toEqual(['error', expect.objectContaining({ message: expect.any(String) })]);
  heard = [];
  // The abort comes before the first piece is handed over, so `told` returns at its check inside
  // the loop, ahead of `onChunk` and `onDone`. The short wait gives a late callback time to show
  // itself.
  rewrite().abort();
  await new Promise((resolve) => setTimeout(resolve, 20));
  expect(heard).toEqual([]);
});

test('a generation ends with its whole text', async () => {
  answer = async function* () {
    yield { text: '<p>a' };
    yield { text: '</p>' };
  };
  const options: GenerationOptions = {
    length: 'full',
    template: 'brief',
    instruction: '',
    templateStructure: '',
    includeDocs: true,
    includeRecaps: true,
    includeCanvas: true,
    includeFiles: false,
    includeWorkspace: false,
  };
  generateDocumentContent('w', 7, null, options, {
    onChunk: hear('piece'),
    onDone: hear('done'),
    onError: hear('error'),
  });
  await vi.waitFor(() => expect(heard).toHaveLength(3));
  expect(heard.slice(1)).toEqual([
    ['piece', '</p>', '<p>a</p>'],
    ['done', '<p>a</p>'],
  ]);
});
