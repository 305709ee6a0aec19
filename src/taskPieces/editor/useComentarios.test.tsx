// @vitest-environment jsdom
import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { act } from 'react';
import { expect, it } from 'vitest';
import type { AuthContextValue } from '../../backend/session';
import { AuthContext } from '../../backend/session/AuthContext';
import { fakeBackend, tokenFor } from '../../backend/testing/fakeBackend';
import { storeTokens } from '../../backend/tokens';
import { render, until } from '../../ui/testing';
import { useComentarios } from './useComentarios';

let hilo!: ReturnType<typeof useComentarios>;
function Hilo() {
  hilo = useComentarios(7, null);
  return <>{hilo.comentarios.map(({ cuerpo }) => cuerpo).join(' ')}</>;
}

it('keeps a comment that was sent while an older reading was under way', async () => {
  storeTokens(tokenFor(3600));
  let answerLate: (() => void) | null = null;
  let isSlow = false;
  const comment = (id: number, cuerpo: string) => ({
    id,
    cuerpo,
    mio: true,
    de: '',
    created_at: `2027-01-0${id}`,
  });
  const stored = [comment(1, 'Uno')];
  fakeBackend({
    'manage-task-comments': async ({ body }) => {
      if (body.action === 'crear') {
        const made = comment(2, String(body.cuerpo));
        stored.push(made);
        return { body: { success: true, data: { comment: made } } };
      }
      const items = [...stored];
      if (isSlow) await new Promise<void>((resolve) => (answerLate = resolve));
      return { body: { success: true, data: { items, puedeEscribir: true } } };
    },
  });
  const client = new QueryClient({ defaultOptions: { queries: { retry: false } } });
  const { container } = render(
    <QueryClientProvider client={client}>
      <AuthContext value={{ getToken: () => 'token' } as AuthContextValue}>
        <Hilo />
      </AuthContext>
    </QueryClientProvider>,
  );
  await until(() => expect(container.textContent).toBe('Uno'));
  isSlow = true;
  act(() => void hilo.recargar());
  await until(() => expect(answerLate).not.toBeNull());
  expect(await act(() => hilo.comentar('Dos'))).toBe(true);
  await act(async () => answerLate?.());
  await act(() => new Promise((resolve) => setTimeout(resolve, 50)));
  expect(container.textContent).toBe('Uno Dos');
});
