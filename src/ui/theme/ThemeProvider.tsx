import {
  createContext,
  type ReactNode,
  useCallback,
  useContext,
  useInsertionEffect,
  useLayoutEffect,
  useMemo,
  useState,
  useSyncExternalStore,
} from 'react';
import { readText, writeText } from '../../platform/storage';
import { type NavPosition, normaliseNavPosition } from './navigation';
import { PaletteScope } from './PaletteScope';
import {
  choosePalette,
  DEFAULT_DARK_VARIANT,
  isDarkVariant,
  LIGHT_PALETTE,
  type ThemePalette,
} from './palettes';
import { forceLightRoot, paintRoot, zoomRoot } from './rootStyle';
import {
  rememberIsDark,
  storedThemeMode,
  THEME_KEYS,
  type ThemeMode,
  takeForcedMode,
} from './storedTheme';
import { snapZoom } from './zoom';

export interface ThemeContextValue {
  /** The interface is dark now, by choice or because the system is. */
  isDark: boolean;
  setIsDark: (next: boolean | ((current: boolean) => boolean)) => void;
  themeMode: ThemeMode;
  setThemeMode: (mode: ThemeMode) => void;
  theme: ThemePalette;
  darkVariant: string;
  setDarkVariant: (key: string) => void;
  uiZoom: number;
  setUiZoom: (zoom: number) => void;
  navegacion: NavPosition;
  setNavegacion: (position: string) => void;
}

const ThemeContext = createContext<ThemeContextValue | null>(null);

export function useTheme(): ThemeContextValue {
  const value = useContext(ThemeContext);
  if (!value) throw new Error('useTheme must be used inside ThemeProvider');
  return value;
}

export function ThemeProvider({ children }: { children: ReactNode }) {
  const systemIsDark = useSyncExternalStore(onSystemPreference, systemPrefersDark);
  const [themeMode, keepThemeMode] = useState(() => takeForcedMode() ?? storedThemeMode());
  const [darkVariant, keepDarkVariant] = useState(
    () => readText(THEME_KEYS.variant) ?? DEFAULT_DARK_VARIANT,
  );
  const [uiZoom, keepUiZoom] = useState(() => snapZoom(readText(THEME_KEYS.zoom)));
  const [navegacion, keepNavegacion] = useState(() =>
    normaliseNavPosition(readText(THEME_KEYS.navigation)),
  );

  const isDark = themeMode === 'auto' ? systemIsDark : themeMode === 'dark';
  const theme = useMemo(() => choosePalette(isDark, darkVariant), [isDark, darkVariant]);

  // Before anything in the page takes the focus or is measured, or it would fade in from no colours.
  useInsertionEffect(() => paintRoot(theme, isDark), [theme, isDark]);
  useInsertionEffect(() => zoomRoot(uiZoom), [uiZoom]);
  useLayoutEffect(() => {
    if (themeMode === 'auto') rememberIsDark(systemIsDark);
  }, [themeMode, systemIsDark]);

  const setThemeMode = useCallback((mode: ThemeMode) => {
    keepThemeMode(mode);
    writeText(THEME_KEYS.mode, mode);
    rememberIsDark(mode === 'auto' ? systemPrefersDark() : mode === 'dark');
  }, []);

  const setIsDark = useCallback<ThemeContextValue['setIsDark']>(
    (next) => {
      const wanted = typeof next === 'function' ? next(isDark) : next;
      setThemeMode(wanted ? 'dark' : 'light');
    },
    [isDark, setThemeMode],
  );

  const setDarkVariant = useCallback((key: string) => {
    if (!isDarkVariant(key)) return;
    keepDarkVariant(key);
    writeText(THEME_KEYS.variant, key);
  }, []);

  const setUiZoom = useCallback((zoom: number) => {
    const step = snapZoom(zoom);
    keepUiZoom(step);
    writeText(THEME_KEYS.zoom, String(step));
  }, []);

  const setNavegacion = useCallback((position: string) => {
    const normalised = normaliseNavPosition(position);
    keepNavegacion(normalised);
    writeText(THEME_KEYS.navigation, normalised);
  }, []);

  const value = useMemo<ThemeContextValue>(
    () => ({
      isDark,
      setIsDark,
      themeMode,
      setThemeMode,
      theme,
      darkVariant,
      setDarkVariant,
      uiZoom,
      setUiZoom,
      navegacion,
      setNavegacion,
    }),
    [
      isDark,
      setIsDark,
      themeMode,
      setThemeMode,
      theme,
      darkVariant,
      setDarkVariant,
      uiZoom,
      setUiZoom,
      navegacion,
      setNavegacion,
    ],
  );

  return <ThemeContext value={value}>{children}</ThemeContext>;
}

/** For screens that are light whatever the person chose. */
export function ForcedLightThemeProvider({ children }: { children: ReactNode }) {
  const surrounding = useTheme();
  const value = useMemo(
    () => ({ ...surrounding, isDark: false, theme: LIGHT_PALETTE }),
    [surrounding],
  );
  useLayoutEffect(forceLightRoot, []);
  return (
    <ThemeContext value={value}>
      <PaletteScope palette={LIGHT_PALETTE} isDark={false}>
        {children}
      </PaletteScope>
    </ThemeContext>
  );
}

const SYSTEM_DARK = '(prefers-color-scheme: dark)';

function systemPrefersDark(): boolean {
  try {
    return window.matchMedia(SYSTEM_DARK).matches;
  } catch {
    return false;
  }
}

function onSystemPreference(listener: () => void): () => void {
  try {
    const query = window.matchMedia(SYSTEM_DARK);
    query.addEventListener('change', listener);
    return () => query.removeEventListener('change', listener);
  } catch {
    return () => {};
  }
}
