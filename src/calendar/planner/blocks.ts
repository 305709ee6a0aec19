/** The zones of a day in which a task can be placed; the last two lie outside the work day. */
export type ZonaDelPlanificador = 'pico' | 'jornada' | 'caida' | 'fuera' | 'pico-fuera';

/** What a task asks for: full concentration, or not. */
export type Energia = 'deep' | 'shallow';

export const COLORES_DE_BLOQUE = {
  deep: '#9951FF',
  shallow: '#1C82FF',
  lunch: '#10b981',
  dip: '#64748b',
  buffer: '#f59e0b',
} as const;

/** Why a task that landed here isn't where it would do best. The planner's own sentence holds it. */
export function motivoDeZona(zona: ZonaDelPlanificador, energy: Energia): string | null {
  if (zona === 'fuera' || zona === 'pico-fuera') return 'fuera de horario';
  if (zona === 'caida') return 'en la caída';
  if (energy === 'deep') return zona === 'jornada' ? 'fuera de tu pico' : null;
  return zona === 'pico' ? 'te gasta el pico' : null;
}
