// @vitest-environment jsdom
import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { beforeEach, expect, it, vi } from 'vitest';
import { CANVASES, rowsKey } from '../../backend/lists';
import type { AuthContextValue } from '../../backend/session';
import { AuthContext } from '../../backend/session/AuthContext';
import { type Answer, fakeBackend } from '../../backend/testing/fakeBackend';
import { openTypedText } from '../../backend/typedText';
import { render } from '../../ui/testing';
import type { TipoDeItem } from '../folder';
import { DOC_CANVASES } from './lists';
import { useChangeItem } from './useChangeItem';

const session = { getToken: () => 'token' } as unknown as AuthContextValue;
const done: Answer = { body: { success: true } };

let one: ReturnType<typeof useChangeItem>;
let other: typeof one;
function TwoSections() {
  one = useChangeItem('w');
  other = useChangeItem('w');
  return null;
}

let client: QueryClient;
beforeEach(() => {
  client = new QueryClient();
  render(
    <QueryClientProvider client={client}>
      <AuthContext value={session}>
        <TwoSections />
      </AuthContext>
    </QueryClientProvider>,
  );
});

it.each<[TipoDeItem, string]>([
  ['document', 'delete-document'],
  ['canvas', 'delete-canvas'],
  ['recap', 'delete-meeting'],
  ['clip', 'delete-web-clip'],
  ['file', 'delete-document-file'],
  ['artifact', 'manage-artifact'],
])('deletes a %s, and nothing else of the same number', async (type, name) => {
  const { names } = fakeBackend({ '*': () => done });
  expect(await one.changeItem({ type, id: 1 }, { gone: true })).toBe(true);
  expect(names()).toEqual([name]);
});

it.each<[TipoDeItem, string, string]>([
  ['document', 'update-document', 'name'],
  ['canvas', 'update-canvas', 'name'],
  ['recap', 'update-meeting', 'name'],
  ['clip', 'update-web-clip', 'title'],
  ['file', 'rename-document-file', 'file_name'],
  ['artifact', 'manage-artifact', 'name'],
])(
  'sends the last of two names of a %s last, whichever section gave it',
  async (type, name, field) => {
    let answer = (_: Answer) => {};
    const first = new Promise<Answer>((resolve) => {
      answer = resolve;
    });
    const { calls } = fakeBackend({
      [name]: ({ body }) => (body[field] === 'Primero' ? first : done),
    });
    const both = [
      one.changeItem({ type, id: 5 }, { name: 'Primero' }),
      other.changeItem({ type, id: 5 }, { name: 'Segundo' }),
    ];
    await vi.waitFor(() => expect(calls).toHaveLength(1));
    answer(done);
    expect(await Promise.all(both)).toEqual([true, true]);
    expect(calls.map(({ body }) => body[field])).toEqual(['Primero', 'Segundo']);
  },
);

it('changes an item in every list that has it, and in none where the server refuses', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const lists = [CANVASES, DOC_CANVASES].map((list) => rowsKey(list, 'w'));
  for (const key of lists) client.setQueryData(key, { rows: [{ id: 5, name: 'Plano' }] });
  const shown = () => lists.map((key) => client.getQueryData<{ rows: object[] }>(key)?.rows[0]);
  fakeBackend({ 'update-canvas': () => ({ status: 403, body: { error: 'No.' } }) });
  expect(await one.changeItem({ type: 'canvas', id: 5 }, { name: 'Mapa' })).toBe(false);
  expect(shown()).toEqual([
    { id: 5, name: 'Plano' },
    { id: 5, name: 'Plano' },
  ]);
  fakeBackend({ '*': () => done });
  await one.changeItem({ type: 'canvas', id: 5 }, { name: 'Mapa' });
  expect(shown()).toMatchObject([{ name: 'Mapa' }, { name: 'Mapa' }]);
});

it('saves a name that is still being typed before its document goes', async () => {
  const { names } = fakeBackend({ '*': () => done });
  const item = { type: 'document', id: 7 } as const;
  const typed = openTypedText('document_7_name', '', undefined);
  typed.saveWith((name) => one.saveItem(item, { name }), 10_000);
  typed.type('Plan', 10_000);
  await one.changeItem(item, { gone: true });
  expect(names()).toEqual(['update-document', 'delete-document']);
});
