// @vitest-environment jsdom
import { File as ReadableFile } from 'node:buffer';
import { beforeEach, expect, test, vi } from 'vitest';
import { cambiarIdioma } from '../../i18n';
import { fakeBackend, tokenFor } from '../testing/fakeBackend';
import { uploadDocumentFile, uploadWorkspaceFile } from './uploads';

// Those of jsdom can't be read.
const File = ReadableFile as unknown as typeof globalThis.File;
const token = tokenFor(3600);
const uuid = '[0-9a-f-]{36}';
const pdf = new File([new Uint8Array(1000)], 'Informe.PDF', { type: 'application/pdf' });

cambiarIdioma('es', { reload: false });

beforeEach(() => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  vi.stubGlobal('XMLHttpRequest', RequestOverFetch);
});

test.each([
  ['Informe.PDF', 'pdf'],
  ['README', 'readme'],
  ['notas#1', 'notas1'],
  ['copia.tar.gz?v=2', 'gzv2'],
  ['sin nombre.', 'bin'],
  ['¿?', 'bin'],
  ['a.extensionlarguisima', 'extensionl'],
])('%s is stored as .%s', async (name, extension) => {
  fakeBackend({ '*': () => ({}) });
  const { url } = await uploadDocumentFile('w', new File(['x'], name), token);
  expect(url).toMatch(new RegExp(`/object/public/editor-assets/w/${uuid}\\.${extension}$`));
});

test('a file for a document is sent, then registered there', async () => {
  const record = { id: 5 };
  const { calls } = fakeBackend({
    'register-document-file': () => ({ body: { data: record } }),
    '*': () => ({}),
  });
  const seen: number[] = [];
  const progress = (percent: number) => seen.push(percent);
  const { url, fileRecord } = await uploadDocumentFile('w', pdf, token, undefined, 7, progress);
  expect(fileRecord).toEqual(record);
  expect(seen).toEqual([45, 90, 100]);
  expect(calls.at(-1)?.body).toMatchObject({
    workspace_id: 'w',
    document_id: 7,
    file_name: 'Informe.PDF',
    file_path: url.split('editor-assets/')[1],
    file_url: url,
    mime_type: 'application/pdf',
  });
});

test('a file over the limit is not sent', async () => {
  const { calls } = fakeBackend({ '*': () => ({}) });
  const large = new File([], 'video.mp4');
  Object.defineProperty(large, 'size', { value: 60 * 1024 * 1024 });
  await expect(uploadDocumentFile('w', large, token)).rejects.toThrow(
    'Archivo demasiado grande (máx 50 MB, recibido 60.0 MB)',
  );
  expect(calls).toEqual([]);
});

test('a file is never sent with a token that has run out', async () => {
  const { calls } = fakeBackend({
    'auth-refresh': () => ({ body: { jwt: token, refresh_token: 'r2' } }),
    '*': () => ({}),
  });
  await uploadDocumentFile('w', pdf, tokenFor(-10));
  expect(calls.map((call) => call.token)).toEqual([null, token]);
});

const REGISTRATION = 'register-document-file';
const full = () => ({ status: 429, body: { error: 'No queda espacio' } });
const broken = () => ({ status: 500, body: {} });

test.each([
  ['the server fails', broken, { fileRecord: null }, false],
  ['there is no room', full, 'No queda espacio', true],
])('a file in a text whose registration ends because %s', async (_why, answer, outcome, isGone) => {
  const { calls } = fakeBackend({ [REGISTRATION]: answer, '*': () => ({}) });
  const upload = uploadDocumentFile('w', pdf, token, undefined, 7);
  if (typeof outcome === 'string') await expect(upload).rejects.toThrow(outcome);
  else expect(await upload).toMatchObject(outcome);
  expect(calls.some(({ method }) => method === 'DELETE')).toBe(isGone);
});

test('a file is sent until the server has it, also where only the answer was lost', async () => {
  vi.useFakeTimers();
  const offline = () => Promise.reject(new TypeError('Load failed'));
  const storage = [offline, () => ({ status: 502, body: '<h1>' }), () => ({ status: 409 })];
  const registration = [offline, () => ({ body: { data: { id: 5 } } })];
  const { calls } = fakeBackend({
    [REGISTRATION]: () => registration.shift()?.() ?? {},
    '*': () => storage.shift()?.() ?? {},
  });
  const upload = uploadDocumentFile('w', pdf, token, undefined, 7);
  await vi.advanceTimersByTimeAsync(10_000);
  vi.useRealTimers();
  expect(await upload).toMatchObject({ fileRecord: { id: 5 } });
  expect(calls).toHaveLength(5);
});

test.each([uploadWorkspaceFile, uploadDocumentFile])(
  'a folder, or a file that was saved again meanwhile, is not taken for a lost line (%o)',
  async (upload) => {
    const { calls } = fakeBackend({ '*': () => Promise.reject(new TypeError('Failed to fetch')) });
    const folder = new File([], 'Fotos');
    const unreadable = () => Promise.reject(new DOMException('', 'NotReadableError'));
    vi.spyOn(folder, 'slice').mockReturnValue({ arrayBuffer: unreadable } as unknown as Blob);
    await expect(upload('w', folder, token)).rejects.toThrow('No se puede leer: es una carpeta');
    expect(calls).toEqual([]);
  },
);

test('nothing stays of a workspace’s file that can’t be registered', async () => {
  const { calls } = fakeBackend({ [REGISTRATION]: broken, '*': () => ({}) });
  await expect(uploadWorkspaceFile('w', pdf, token)).rejects.toThrow('Register error: HTTP 500');
  expect(calls.map(({ method, name }) => [method, name === calls[0]?.name])).toEqual([
    ['POST', true],
    ['POST', false],
    ['DELETE', true],
  ]);
});

/** A request that reports its progress, sent through the faked network. */
class RequestOverFetch {
  upload: { onprogress?: (event: object) => void } = {};
  status = 0;
  responseText = '';
  onload = () => {};
  onerror = () => {};
  private url = '';
  private readonly headers = new Headers();

  open(_method: string, url: string) {
    this.url = url;
  }
  setRequestHeader(name: string, value: string) {
    this.headers.set(name, value);
  }
  async send(body: Blob) {
    for (const loaded of [500, 1000]) {
      this.upload.onprogress?.({ lengthComputable: true, loaded, total: 1000 });
    }
    const request = { method: 'POST', headers: this.headers, body };
    const response = await fetch(this.url, request).catch(() => null);
    if (!response) return this.onerror();
    this.status = response.status;
    this.responseText = await response.text();
    this.onload();
  }
}
