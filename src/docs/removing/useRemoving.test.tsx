// @vitest-environment jsdom
import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { expect, it } from 'vitest';
import type { AuthContextValue } from '../../backend/session';
import { AuthContext } from '../../backend/session/AuthContext';
import { fakeBackend } from '../../backend/testing/fakeBackend';
import type { TipoDeItem } from '../../items/folder';
import { render } from '../../ui/testing';
import type { SectionNow } from '../screen/sectionNow';
import { useRemoving } from './useRemoving';

const session = { getToken: () => 'token' } as unknown as AuthContextValue;
const now = (() => ({ documents: [], recargar() {} })) as unknown as SectionNow;
const tabs = { close() {}, clearMultiSel() {} };

let docs: ReturnType<typeof useRemoving>;
function Section() {
  docs = useRemoving('w', now, tabs);
  return null;
}

it.each<[TipoDeItem, string]>([
  ['document', 'delete-document'],
  ['canvas', 'delete-canvas'],
  ['recap', 'delete-meeting'],
  ['clip', 'delete-web-clip'],
  ['file', 'delete-document-file'],
  ['artifact', 'manage-artifact'],
])('deletes a %s, and nothing else of the same number', async (type, name) => {
  const { names } = fakeBackend({ '*': () => ({ body: { success: true } }) });
  render(
    <QueryClientProvider client={new QueryClient()}>
      <AuthContext value={session}>
        <Section />
      </AuthContext>
    </QueryClientProvider>,
  );
  await docs.remove([{ type, id: 1 }]);
  expect(names()).toEqual([name]);
});
