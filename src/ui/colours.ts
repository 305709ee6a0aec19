import type { ThemePalette } from './theme/palettes';

type Rgb = readonly [number, number, number];

/** How strong a tint is: its alpha on a light and on a dark interface. */
export const INTENSIDADES = {
  suave: { light: 0.06, dark: 0.1 },
  medio: { light: 0.1, dark: 0.16 },
  fuerte: { light: 0.16, dark: 0.24 },
} as const;
export type Intensidad = keyof typeof INTENSIDADES;

export const COLOR_MARCA = '#1C82FF';
export const COLOR_MARCA_CELESTE = '#00A0FB';
export const COLOR_MARCA_VIOLETA = '#7E31FC';

export function alfaDeIntensidad(intensidad: string, dark = false): number {
  const known = Object.hasOwn(INTENSIDADES, intensidad) ? (intensidad as Intensidad) : 'medio';
  return INTENSIDADES[known][dark ? 'dark' : 'light'];
}

/** Reads three, six or eight hexadecimal digits; the alpha pair is ignored. */
export function hexARgb(colour: unknown): Rgb | null {
  const digits = String(colour ?? '')
    .trim()
    .replace(/^#/, '');
  if (!/^(?:[\da-f]{3}|[\da-f]{6}|[\da-f]{8})$/i.test(digits)) return null;
  const full = digits.length === 3 ? digits.replace(/./g, '$&$&') : digits;
  const channel = (index: number) => Number.parseInt(full.slice(index * 2, index * 2 + 2), 16);
  return [channel(0), channel(1), channel(2)];
}

export function rgbAHex(red: number, green: number, blue: number): string {
  const digits = [red, green, blue].map((channel) =>
    Math.min(255, Math.max(0, Math.round(channel)))
      .toString(16)
      .padStart(2, '0'),
  );
  return `#${digits.join('')}`;
}

/** The colour made translucent; what isn't hexadecimal comes back unchanged. */
export const tinte = (colour: string, intensidad: string = 'medio', dark = false): string =>
  hexARgb(colour) ? hexToRgba(colour, alfaDeIntensidad(intensidad, dark)) : colour;

/** The same at any strength. Missing digits count as 0, a missing colour as grey. */
export function hexToRgba(colour: string | null | undefined, alpha = 0.12): string {
  const digits = (colour || '#64748b').trim().replace('#', '');
  const six = digits.length === 3 ? digits : digits.padEnd(6, '0').slice(0, 6);
  return `rgba(${(hexARgb(six) ?? BLACK).join(',')},${alpha})`;
}

/** `weight` parts of the colour over the base. */
export function mezclar(colour: string, weight: number, base = '#ffffff'): string {
  const under = hexARgb(base) ?? WHITE;
  const over = hexARgb(colour) ?? under;
  const mix = (index: 0 | 1 | 2) => over[index] * weight + under[index] * (1 - weight);
  return rgbAHex(mix(0), mix(1), mix(2));
}

/** Relative luminance, as WCAG 2 defines it. */
export function luminancia(colour: string): number {
  const [red, green, blue] = (hexARgb(colour) ?? BLACK).map((channel) => {
    const share = channel / 255;
    return share <= 0.03928 ? share / 12.92 : ((share + 0.055) / 1.055) ** 2.4;
  }) as [number, number, number];
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue;
}

/** Contrast ratio, from 1 to 21. */
export function contraste(a: string, b: string): number {
  const [one, other] = [luminancia(a), luminancia(b)];
  return (Math.max(one, other) + 0.05) / (Math.min(one, other) + 0.05);
}

/** The colour in steps of 5 % towards black, until it reads on the other one. */
export function oscurecerHastaContraste(colour: string, on = '#ffffff', minimum = 4.5): string {
  const rgb = hexARgb(colour);
  if (!rgb) return colour;
  let candidate = rgbAHex(...rgb);
  for (let step = 1; step <= 20 && contraste(candidate, on) < minimum; step += 1) {
    const share = 1 - step * 0.05;
    candidate = rgbAHex(rgb[0] * share, rgb[1] * share, rgb[2] * share);
  }
  return candidate;
}

/** The colours of a label painted in somebody's own colour, with text that can be read. */
export function coloresDeEtiqueta(colour: string, dark = false, base = '#ffffff') {
  return {
    fondo: tinte(colour, 'medio', dark),
    /** Hovered or selected. */
    encima: tinte(colour, 'fuerte', dark),
    texto: dark ? '#ffffff' : oscurecerHastaContraste(colour, mezclar(colour, 0.16, base)),
  };
}

/** A surface a step deeper than the page. */
export function fondoDeSuperficie(
  theme: { bg?: Partial<ThemePalette['bg']> } | null | undefined,
  dark = false,
): string {
  const page = theme?.bg?.primary ?? (dark ? '#060c1a' : '#f8fafc');
  if (dark) return mezclar('#000000', 0.42, page);
  return mezclar(theme?.bg?.tertiary ?? '#e2e8f0', 0.7, page);
}

export const degradeDeMarca = (angle = 135) =>
  `linear-gradient(${angle}deg, ${COLOR_MARCA_CELESTE} 0%, ${COLOR_MARCA} 85%, ${COLOR_MARCA_VIOLETA} 100%)`;

export const degradeVioleta = (angle = 135) => `linear-gradient(${angle}deg, #7E31FC, #B67DFF)`;

const WHITE: Rgb = [255, 255, 255];
const BLACK: Rgb = [0, 0, 0];
