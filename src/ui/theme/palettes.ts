/** The colours that screens paint with. Every value is a CSS colour. */
export interface ThemePalette {
  bg: Record<BackgroundKey, string>;
  border: Record<BorderKey, string>;
  text: Record<TextKey, string>;
  functional: Record<FunctionalKey, string>;
}

type BackgroundKey =
  | 'primary'
  | 'secondary'
  | 'tertiary'
  | 'hover'
  | 'surface'
  | 'column'
  | 'raised'
  | 'raisedHover'
  | 'modal'
  | 'glass'
  | 'glassLight'
  | 'glassDark'
  | 'glassHover';

type BorderKey = 'primary' | 'secondary' | 'subtle' | 'glass' | 'glassLight';
type TextKey = 'primary' | 'secondary' | 'tertiary' | 'subtle';
type FunctionalKey =
  | 'blue'
  | 'blueSoft'
  | 'neon'
  | 'neonSoft'
  | 'green'
  | 'greenSoft'
  | 'red'
  | 'redSoft'
  | 'yellow'
  | 'orange'
  | 'purple'
  | 'purpleSoft';

export type DarkVariant = 'dark-blue' | 'dark-gray' | 'black';
export const DEFAULT_DARK_VARIANT: DarkVariant = 'dark-blue';

export const LIGHT_PALETTE: ThemePalette = {
  bg: {
    primary: '#f8fafc',
    secondary: '#f1f5f9',
    tertiary: '#e2e8f0',
    hover: '#e8eef7',
    surface: '#ffffff',
    column: '#fcfdfe',
    raised: '#ffffff',
    raisedHover: '#f8f9ff',
    modal: 'rgba(255,255,255,0.97)',
    glass: 'rgba(241,245,249,0.7)',
    glassLight: 'rgba(241,245,249,0.5)',
    glassDark: 'rgba(248,250,252,0.9)',
    glassHover: 'rgba(241,245,249,0.85)',
  },
  border: {
    primary: '#b4c0d0',
    secondary: '#d0d9e4',
    subtle: '#e4e9f0',
    glass: 'rgba(148,163,184,0.4)',
    glassLight: 'rgba(148,163,184,0.28)',
  },
  text: {
    primary: '#0a0a0a',
    secondary: '#2b3648',
    tertiary: '#4b5563',
    subtle: '#6b7280',
  },
  functional: {
    blue: '#0067E4',
    blueSoft: 'rgba(0,103,228,0.15)',
    neon: '#25AFFF',
    neonSoft: 'rgba(37,175,255,0.15)',
    green: '#16a34a',
    greenSoft: 'rgba(22,163,74,0.15)',
    red: '#dc2626',
    redSoft: 'rgba(220,38,38,0.15)',
    yellow: '#ca8a04',
    orange: '#ea580c',
    purple: '#863EEB',
    purpleSoft: 'rgba(134,62,235,0.15)',
  },
};

export const DARK_SHARED_COLOURS: Pick<ThemePalette, 'text' | 'functional'> = {
  text: {
    primary: '#f5f5f5',
    secondary: '#c8c8c8',
    tertiary: '#8c8c8c',
    subtle: '#6a6a6a',
  },
  functional: {
    blue: '#1C82FF',
    blueSoft: 'rgba(28,130,255,0.15)',
    neon: '#83D2FF',
    neonSoft: 'rgba(131,210,255,0.15)',
    green: '#22c55e',
    greenSoft: 'rgba(34,197,94,0.15)',
    red: '#ef4444',
    redSoft: 'rgba(239,68,68,0.15)',
    yellow: '#eab308',
    orange: '#f97316',
    purple: '#9E58FF',
    purpleSoft: 'rgba(158,88,255,0.15)',
  },
};

export const DARK_VARIANTS: Record<DarkVariant, Pick<ThemePalette, 'bg' | 'border'>> = {
  'dark-blue': {
    bg: {
      primary: '#060c1a',
      secondary: '#0a1428',
      tertiary: '#0f1d38',
      hover: '#132248',
      surface: '#0a1428',
      column: '#0f1d38',
      raised: '#172c56',
      raisedHover: '#1e3a6b',
      modal: 'rgba(6,12,26,0.97)',
      glass: 'rgba(10,20,40,0.7)',
      glassLight: 'rgba(10,20,40,0.5)',
      glassDark: 'rgba(6,12,26,0.85)',
      glassHover: 'rgba(15,29,56,0.9)',
    },
    border: {
      primary: '#284570',
      secondary: '#1b3057',
      subtle: '#0e1c36',
      glass: 'rgba(28,130,255,0.14)',
      glassLight: 'rgba(28,130,255,0.09)',
    },
  },
  'dark-gray': {
    bg: {
      primary: '#111418',
      secondary: '#181c24',
      tertiary: '#1f2736',
      hover: '#252f40',
      surface: '#181c24',
      column: '#1f2736',
      raised: '#2c3648',
      raisedHover: '#35415a',
      modal: 'rgba(17,20,24,0.97)',
      glass: 'rgba(24,28,36,0.7)',
      glassLight: 'rgba(24,28,36,0.5)',
      glassDark: 'rgba(17,20,24,0.85)',
      glassHover: 'rgba(31,39,54,0.9)',
    },
    border: {
      primary: '#3a4660',
      secondary: '#28344a',
      subtle: '#1c2230',
      glass: 'rgba(255,255,255,0.09)',
      glassLight: 'rgba(255,255,255,0.055)',
    },
  },
  black: {
    bg: {
      primary: '#0a0a0a',
      secondary: '#141414',
      tertiary: '#1a1a1a',
      hover: '#1f1f1f',
      surface: '#141414',
      column: '#1a1a1a',
      raised: '#282828',
      raisedHover: '#333333',
      modal: 'rgba(10,10,10,0.97)',
      glass: 'rgba(20,20,20,0.7)',
      glassLight: 'rgba(20,20,20,0.5)',
      glassDark: 'rgba(10,10,10,0.85)',
      glassHover: 'rgba(25,25,25,0.9)',
    },
    border: {
      primary: '#3a3a3a',
      secondary: '#2a2a2a',
      subtle: '#1c1c1c',
      glass: 'rgba(255,255,255,0.1)',
      glassLight: 'rgba(255,255,255,0.06)',
    },
  },
};

export function isDarkVariant(key: unknown): key is DarkVariant {
  return typeof key === 'string' && Object.hasOwn(DARK_VARIANTS, key);
}

/** A variant that this version doesn't know paints as the default one. */
export function choosePalette(isDark: boolean, darkVariant: string): ThemePalette {
  if (!isDark) return LIGHT_PALETTE;
  const variant = isDarkVariant(darkVariant) ? darkVariant : DEFAULT_DARK_VARIANT;
  return { ...DARK_VARIANTS[variant], ...DARK_SHARED_COLOURS };
}

/**
 * The palette as CSS custom properties: --bg-primary, --border-primary, --text-primary…, and the
 * functional colours by their bare name (--blue, --redSoft).
 */
export function paletteVariables(palette: ThemePalette): Record<`--${string}`, string> {
  const variables: Record<`--${string}`, string> = {};
  for (const group of ['bg', 'border', 'text'] as const) {
    for (const [key, colour] of Object.entries(palette[group])) {
      variables[`--${group}-${key}`] = colour;
    }
  }
  for (const [key, colour] of Object.entries(palette.functional)) variables[`--${key}`] = colour;
  return variables;
}
