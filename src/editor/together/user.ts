import { traducir } from '../../i18n';
import { hexARgb, rgbAHex } from '../../ui/colours';
import type { CollabUser } from './CollabProvider';
import type { CollabConfig } from './types';

const COLOUR = '#9951FF';

/** Whom the others see beside the cursor. The framework takes hexadecimal colours alone. */
export function userOf({ user }: CollabConfig): CollabUser {
  const color = user?.color ?? COLOUR;
  return {
    name: user?.name || traducir('Alguien'),
    color: hexARgb(color) ? color : (hslToHex(color) ?? COLOUR),
  };
}

export function hslToHex(colour: string): string | null {
  const [hue, saturation, lightness] = (colour.match(/[\d.]+/g) ?? []).map(Number);
  if (!colour.startsWith('hsl') || hue === undefined) return null;
  const light = (lightness ?? 50) / 100;
  const strength = ((saturation ?? 100) / 100) * Math.min(light, 1 - light);
  const channel = (offset: number) => {
    const place = (offset + hue / 30) % 12;
    return 255 * (light - strength * Math.max(-1, Math.min(place - 3, 9 - place, 1)));
  };
  return rgbAHex(channel(0), channel(8), channel(4));
}
