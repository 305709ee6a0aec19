// @vitest-environment jsdom
import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { afterEach, expect, it, vi } from 'vitest';
import { eventBus } from '../../backend/events';
import { AuthContext } from '../../backend/session/AuthContext';
import type { AuthContextValue } from '../../backend/session/types';
import { type Answer, fakeBackend } from '../../backend/testing/fakeBackend';
import { render, until } from '../../ui/testing';
import {
  type DocsActions,
  DocsActionsContext,
  type DocsLists,
  DocsListsContext,
} from '../contexts';
import { useDocumentRecord } from './useDocumentRecord';

afterEach(() => vi.unstubAllGlobals());

function Name() {
  const { document, error } = useDocumentRecord('a', 7);
  return <>{[document?.name ?? 'nothing', error && 'failed'].filter(Boolean).join(', ')}</>;
}

it('keeps a document that no list has while the server is away, until it says that it is gone', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  let answer: Answer = { body: { data: { id: 7, name: 'Plan', content: '' } } };
  fakeBackend({ 'get-document': () => answer });
  const client = new QueryClient({ defaultOptions: { queries: { retry: false } } });
  const { container } = render(
    <QueryClientProvider client={client}>
      <AuthContext value={{ getToken: () => 't' } as AuthContextValue}>
        <DocsListsContext value={{ documents: [] as DocsLists['documents'] } as DocsLists}>
          <DocsActionsContext value={{ open() {} } as unknown as DocsActions}>
            <Name />
          </DocsActionsContext>
        </DocsListsContext>
      </AuthContext>
    </QueryClientProvider>,
  );
  const shows = (text: string) => until(() => expect(container.textContent).toBe(text));
  await shows('Plan');
  for (const [status, text] of [
    [503, 'Plan, failed'],
    [404, 'nothing, failed'],
  ] as const) {
    answer = { status, body: { error: 'No' } };
    eventBus.emit('workspace:documents:changed', {});
    await shows(text);
  }
});
