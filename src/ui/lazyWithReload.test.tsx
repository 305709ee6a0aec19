// @vitest-environment jsdom
import { act, Suspense } from 'react';
import { beforeEach, expect, it, vi } from 'vitest';
import { ErrorBoundary } from './ErrorBoundary';
import { fetchSoon, lazyExport, lazyWithReload } from './lazyWithReload';
import { serverAnswers, tryChunkReload } from './reload';
import { render } from './testing';

vi.mock('./reload', async (original) => ({
  ...(await original<typeof import('./reload')>()),
  tryChunkReload: vi.fn(),
  serverAnswers: vi.fn(),
}));

const gone = () => Promise.reject(new TypeError('Failed to fetch dynamically imported module: x'));
const broken = () => Promise.reject(new Error('x is not a function'));
const whole = async () => ({ default: () => 'page' });
const empty = async () => ({});

async function show(loader: Parameters<typeof lazyWithReload>[0]) {
  const Page = lazyWithReload(loader, { actualizando: () => 'updating', noSePudo: () => 'failed' });
  const { container } = render(
    <ErrorBoundary fallback="boundary">
      <Suspense>
        <Page />
      </Suspense>
    </ErrorBoundary>,
  );
  await act(async () => {});
  return container.textContent;
}

beforeEach(() => {
  vi.mocked(serverAnswers).mockResolvedValue(true);
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
});

it.each([
  ['a whole module', whole, 'agotada', 'page'],
  ['a file that is gone', gone, 'recargando', 'updating'],
  ['a file that is gone again and again', gone, 'agotada', 'failed'],
  ['a module without a page', empty, 'recargando', 'updating'],
  ['a page that fails by itself', broken, 'recargando', 'boundary'],
] as const)('%s', async (_name, loader, reload, shown) => {
  vi.mocked(tryChunkReload).mockReturnValue(reload);
  expect(await show(loader)).toBe(shown);
});

it('what was fetched ahead shows without an empty moment before it', async () => {
  const load = async () => ({ Page: () => 'page' });
  vi.useFakeTimers();
  fetchSoon(load);
  await vi.advanceTimersByTimeAsync(3_000);
  vi.useRealTimers();
  const Page = lazyExport('Page', load);
  const { container } = render(
    <Suspense fallback="loading">
      <Page />
    </Suspense>,
  );
  expect(container.textContent).toBe('page');
});

it('what the network took away comes with the network', async () => {
  const onLine = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
  let attempts = 0;
  const shown = show(() => (++attempts === 1 ? gone() : whole()));
  expect(await shown).toBe('');
  onLine.mockReturnValue(true);
  await act(async () => void window.dispatchEvent(new Event('online')));
  expect(document.body.textContent).toContain('page');
});

it('what a restarting server could not give comes once it answers, without a reload', async () => {
  vi.mocked(tryChunkReload).mockClear();
  vi.mocked(serverAnswers).mockResolvedValue(false);
  vi.useFakeTimers();
  let attempts = 0;
  expect(await show(() => (++attempts < 3 ? gone() : whole()))).toBe('');
  await act(() => vi.advanceTimersByTimeAsync(10_000));
  vi.useRealTimers();
  expect(document.body.textContent).toContain('page');
  expect(tryChunkReload).not.toHaveBeenCalled();
});
