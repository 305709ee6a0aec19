import { minutosDeHora } from './durations';
import type { PlannerPrefs } from './profile';

/** When somebody concentrates best, in minutes after midnight: three hours from then on. */
const INICIO_DEL_PICO = { manana: 8 * 60, mediodia: 10 * 60, tarde: 15 * 60 } as const;

const LENGTH = 180;
/** A window of one's own that is shorter counts as its beginning alone. */
const SHORTEST = 15;
const MIDNIGHT = 24 * 60;

type Peak = Pick<PlannerPrefs, 'peak' | 'peakStart' | 'peakEnd'>;

export function picoDeEnergia({ peak, peakStart, peakEnd }: Peak): readonly [number, number] {
  if (peak === 'custom' && peakStart && peakEnd) {
    const start = Math.min(minutosDeHora(peakStart) ?? 0, MIDNIGHT);
    const end = Math.min(minutosDeHora(peakEnd) ?? 0, MIDNIGHT);
    return [start, end - start >= SHORTEST ? end : Math.min(start + LENGTH, MIDNIGHT)];
  }
  const start =
    new Map<string, number>(Object.entries(INICIO_DEL_PICO)).get(peak ?? '') ??
    INICIO_DEL_PICO.manana;
  return [start, start + LENGTH];
}
