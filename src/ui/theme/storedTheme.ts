import {
  ONE_YEAR_S,
  pageCookies,
  readCookie,
  sharedDomainAttribute,
  writeCookie,
} from '../../platform/cookies';
import { readJson, readText, writeJson } from '../../platform/storage';
import { choosePalette, DEFAULT_DARK_VARIANT, type ThemePalette } from './palettes';

export type ThemeMode = 'light' | 'dark' | 'auto';

export const THEME_KEYS = {
  mode: 'workspace_theme_mode',
  dark: 'workspace_theme_dark',
  variant: 'workspace_dark_variant',
  zoom: 'workspace_ui_zoom',
  navigation: 'workspace_navegacion',
} as const;

const THEME_COOKIE = 'qv_theme';

/** For what paints outside the theme provider: loading screens, error panels, the logo. */
export function storedIsDark(): boolean {
  return readJson(THEME_KEYS.dark) === true;
}

export function storedPalette(): ThemePalette {
  return choosePalette(storedIsDark(), readText(THEME_KEYS.variant) ?? DEFAULT_DARK_VARIANT);
}

/** The cookie outlives the storage keys that a sign-out clears. */
export function rememberIsDark(isDark: boolean): void {
  writeJson(THEME_KEYS.dark, isDark);
  const domain = sharedDomainAttribute(window.location.hostname);
  writeCookie(
    `${THEME_COOKIE}=${isDark ? 'dark' : 'light'}; path=/; max-age=${ONE_YEAR_S}; samesite=lax${domain}`,
  );
}

export function storedThemeMode(): ThemeMode {
  const mode = readText(THEME_KEYS.mode);
  if (mode === 'light' || mode === 'dark' || mode === 'auto') return mode;
  if (readText(THEME_KEYS.dark) !== null) return storedIsDark() ? 'dark' : 'light';
  return cookieIsDark() ? 'dark' : 'light';
}

const cookieIsDark = () => readCookie(pageCookies(), THEME_COOKIE) === 'dark';

let forcedMode: ThemeMode | null | undefined;

/**
 * "?theme=dark" holds for one page load. It is read once and leaves the address at once, before
 * the router looks at it, so that neither a reload nor a bookmark repeats it.
 */
export function takeForcedMode(): ThemeMode | null {
  if (forcedMode !== undefined) return forcedMode;
  forcedMode = null;
  try {
    const address = new URL(window.location.href);
    const wanted = address.searchParams.get('theme');
    if (wanted === 'dark' || wanted === 'light') forcedMode = wanted;
    if (wanted !== null) {
      address.searchParams.delete('theme');
      window.history.replaceState({}, '', address);
    }
  } catch {
    // An address that can't be read forces nothing.
  }
  return forcedMode;
}
