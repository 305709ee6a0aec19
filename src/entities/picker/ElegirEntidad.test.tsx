// @vitest-environment jsdom
import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { expect, test, vi } from 'vitest';
import { AuthContext } from '../../backend/session/AuthContext';
import type { AuthContextValue } from '../../backend/session/types';
import type { KnowledgeEntity } from '../../records/entity';
import { enter, press, render } from '../../ui/testing';
import { ThemeProvider } from '../../ui/theme';
import { ElegirEntidad } from './ElegirEntidad';

const opciones = ['Ana Paz', 'Clara Gómez', 'Clara Ruiz'].map(
  (canonical_name, id): KnowledgeEntity => ({ id, canonical_name, type: 'person' }),
);

// Without a layout nothing scrolls.
Element.prototype.scrollIntoView = () => {};

test.each([
  [0, 'Clara Gómez'],
  [1, 'Clara Gómez'],
  [2, 'Clara Ruiz'],
])('of those that a word finds, %i times the arrow and Enter take %s', (arrows, taken) => {
  const onElegir = vi.fn();
  render(
    <ThemeProvider>
      <AuthContext value={{ getToken: () => null } as unknown as AuthContextValue}>
        <QueryClientProvider client={new QueryClient()}>
          <ElegirEntidad
            workspaceId={null}
            ancla={{ x: 0, y: 0 }}
            onCerrar={() => {}}
            opciones={opciones}
            onElegir={onElegir}
          />
        </QueryClientProvider>
      </AuthContext>
    </ThemeProvider>,
  );
  const field = document.querySelector('input') as HTMLInputElement;
  enter(field, 'Cla');
  for (let time = 0; time < arrows; time++) press(field, 'ArrowDown');
  press(field, 'Enter');
  expect(onElegir.mock.lastCall?.[0].canonical_name).toBe(taken);
});
