// @vitest-environment jsdom
import { act } from 'react';
import { beforeEach, expect, test, vi } from 'vitest';
import { render } from '../testing';
import type { ThemeContextValue } from './ThemeProvider';

let theme: ThemeContextValue;
let system: { matches: boolean; change: (dark: boolean) => void };

beforeEach(() => {
  vi.resetModules();
  localStorage.clear();
  // biome-ignore lint/suspicious/noDocumentCookie: it clears what the page before wrote.
  document.cookie = 'qv_theme=; max-age=0; path=/';
  history.replaceState(null, '', '/tasks');
  system = fakeSystemPreference();
});

/** A page load: modules start anew, storage and cookies stay. */
async function load() {
  const parts = await import('.');
  const { unmount } = render(
    <parts.ThemeProvider>
      <Reader
        useTheme={parts.useTheme}
        onRead={(value) => {
          theme = value;
        }}
      />
    </parts.ThemeProvider>,
  );
  return { ...parts, unmount };
}

interface ReaderProps {
  useTheme: () => ThemeContextValue;
  onRead: (value: ThemeContextValue) => void;
}

function Reader({ useTheme, onRead }: ReaderProps) {
  onRead(useTheme());
  return null;
}

const page = document.documentElement;

test('a first visit is light even when the system is dark', async () => {
  system.change(true);
  await load();
  expect(theme.isDark).toBe(false);
  expect(page.style.getPropertyValue('--bg-primary')).toBe('#f8fafc');
  expect(document.cookie).toBe('');
});

test('the mode survives in the cookie when the storage was cleared', async () => {
  const { unmount } = await load();
  act(() => theme.setIsDark((dark) => !dark));
  expect(theme.themeMode).toBe('dark');
  expect(page.style.colorScheme).toBe('dark');

  localStorage.clear();
  unmount();
  vi.resetModules();
  await load();
  expect(theme.isDark).toBe(true);
});

test('"auto" follows the system and remembers what it saw', async () => {
  await load();
  act(() => theme.setThemeMode('auto'));
  expect(theme.isDark).toBe(false);
  act(() => system.change(true));
  expect(theme.isDark).toBe(true);
  expect(localStorage.getItem('workspace_theme_dark')).toBe('true');
  expect(document.cookie).toBe('qv_theme=dark');

  act(() => theme.setThemeMode('dark'));
  act(() => system.change(false));
  expect(theme.isDark).toBe(true);
  expect(localStorage.getItem('workspace_theme_dark')).toBe('true');
});

test('a theme in the address holds for one load and leaves the rest of the address', async () => {
  localStorage.setItem('workspace_theme_mode', 'light');
  history.replaceState({ idx: 3 }, '', '/login?a=1&theme=dark&b=2#top');
  const { unmount } = await load();
  expect(theme.isDark).toBe(true);
  expect(location.href).toContain('/login?a=1&b=2#top');
  expect(localStorage.getItem('workspace_theme_dark')).toBeNull();

  unmount();
  vi.resetModules();
  await load();
  expect(theme.isDark).toBe(false);
});

test('choices are normalised before they are kept', async () => {
  localStorage.setItem('workspace_dark_variant', 'sepia');
  localStorage.setItem('workspace_ui_zoom', '1.05');
  localStorage.setItem('workspace_navegacion', 'abajo');
  localStorage.setItem('workspace_theme_mode', 'dark');
  const { DARK_VARIANTS } = await load();
  expect([theme.darkVariant, theme.uiZoom, theme.navegacion]).toEqual(['sepia', 1, 'izquierda']);
  expect(theme.theme.bg).toBe(DARK_VARIANTS['dark-blue'].bg);

  act(() => theme.setDarkVariant('toString'));
  expect(localStorage.getItem('workspace_dark_variant')).toBe('sepia');
  act(() => theme.setUiZoom(1.19));
  expect(localStorage.getItem('workspace_ui_zoom')).toBe('1.2');
  expect([page.style.getPropertyValue('--ui-zoom'), page.dataset.uiZoom]).toEqual(['1.2', '120']);
  act(() => theme.setUiZoom(1));
  expect(page.dataset.uiZoom).toBeUndefined();
});

test('a forced light part gives the page back as it was', async () => {
  localStorage.setItem('workspace_theme_mode', 'dark');
  document.body.style.background = 'rgb(1, 2, 3)';
  let inside: ThemeContextValue | undefined;
  const parts = await load();
  const forced = render(
    <parts.ThemeProvider>
      <parts.ForcedLightThemeProvider>
        <Reader
          useTheme={parts.useTheme}
          onRead={(value) => {
            inside = value;
          }}
        />
      </parts.ForcedLightThemeProvider>
    </parts.ThemeProvider>,
  );
  expect([inside?.isDark, inside?.themeMode]).toEqual([false, 'dark']);
  expect(theme.isDark).toBe(true);
  expect(page.style.colorScheme).toBe('light');
  forced.unmount();
  expect(page.style.colorScheme).toBe('dark');
  expect(document.body.style.background).toBe('rgb(1, 2, 3)');
});

function fakeSystemPreference() {
  const listeners = new Set<() => void>();
  const query = {
    matches: false,
    addEventListener: (_: string, listener: () => void) => listeners.add(listener),
    removeEventListener: (_: string, listener: () => void) => listeners.delete(listener),
  };
  vi.stubGlobal('matchMedia', () => query);
  return {
    get matches() {
      return query.matches;
    },
    change(dark: boolean) {
      query.matches = dark;
      for (const listener of listeners) listener();
    },
  };
}
