// @vitest-environment jsdom
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';

const NOW = 1_800_000_000_000;
const reloadPage = vi.fn();

/** A page that has just loaded: same tab, fresh modules. */
async function freshPage() {
  vi.resetModules();
  const guard = await import('../platform/recordingGuard');
  const reload = await import('./reload');
  return { ...guard, ...reload };
}

beforeEach(() => {
  vi.useFakeTimers({ now: NOW });
  sessionStorage.clear();
  reloadPage.mockReset();
  const page = Object.create(window, { location: { value: { reload: reloadPage } } });
  vi.stubGlobal('window', page);
});

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
});

describe('tryChunkReload', () => {
  it('reloads a tab at most twice a minute, counting several failures of one page once', async () => {
    for (const start of [0, 10_000]) {
      vi.setSystemTime(NOW + start);
      const page = await freshPage();
      expect([page.tryChunkReload(), page.tryChunkReload()]).toEqual(['recargando', 'recargando']);
    }
    vi.setSystemTime(NOW + 59_999);
    expect((await freshPage()).tryChunkReload()).toBe('agotada');
    vi.setSystemTime(NOW + 60_000);
    expect((await freshPage()).tryChunkReload()).toBe('recargando');
    await vi.runAllTimersAsync();
    expect(reloadPage).toHaveBeenCalledTimes(3);
  });

  it('never interrupts a recording', async () => {
    const page = await freshPage();
    page.setRecordingActive(true);
    expect(page.tryChunkReload()).toBe('agotada');
  });

  it('keeps the page when there is no network to load another', async () => {
    vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
    expect((await freshPage()).tryChunkReload()).toBe('agotada');
  });

  it('does not reload when it cannot count its reloads', async () => {
    vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
      throw new Error('full');
    });
    expect((await freshPage()).tryChunkReload()).toBe('agotada');
  });
});

describe('hardReload', () => {
  it('changes nothing when the person goes on recording', async () => {
    const forget = vi.fn();
    vi.stubGlobal('caches', { keys: async () => ['old'], delete: forget });
    const confirm = vi.fn(() => false);
    Object.assign(window, { confirm });
    const page = await freshPage();
    page.setRecordingActive(true);
    expect(await page.hardReload()).toBe(false);
    expect(page.shouldConfirmLeave()).toBe(true);
    expect(forget).not.toHaveBeenCalled();
    expect(reloadPage).not.toHaveBeenCalled();

    confirm.mockReturnValue(true);
    expect(await page.hardReload()).toBe(true);
    expect(page.shouldConfirmLeave()).toBe(false);
    expect(forget).toHaveBeenCalledWith('old');
    expect(reloadPage).toHaveBeenCalledOnce();
  });
});

it('recognises a page file that could not be loaded', async () => {
  const { isChunkLoadError } = await freshPage();
  const failures = [
    new TypeError('Failed to fetch dynamically imported module: http://x/assets/a.js'),
    new TypeError('error loading dynamically imported module'),
    'Importing a module script failed.',
    new Error('Unable to preload CSS for /assets/a.css'),
    'Expected a JavaScript-or-Wasm module script but the server responded with a MIME type of "text/html".',
    new TypeError("'text/html' is not a valid JavaScript MIME type."),
  ];
  expect(failures.map(isChunkLoadError)).toEqual(failures.map(() => true));
  expect([new Error('x is not a function'), null].map(isChunkLoadError)).toEqual([false, false]);
});
