import { traducir } from '../../i18n';
import { readJson } from '../../platform/storage';
import { isRecord } from '../../records/isRecord';
import type { PlannerPrefs } from '../../records/profile';

export const PLANNER_PREFS_KEY = 'qv_planner_prefs';
export const PLANNER_PREFS_EVENT = 'qv:planner-prefs';

/** Who never said anything works and eats at these hours. */
export const PREFERENCIAS_PLANIFICADOR_DEFECTO = {
  workStart: '09:00',
  workEnd: '18:00',
  lunchStart: '13:00',
  lunchEnd: '14:00',
  dipMin: 45,
  peak: 'manana',
  workDays: [0, 1, 2, 3, 4],
} satisfies PlannerPrefs;

/** What the energy editor saves. The other preferences belong to the week planner. */
export const PLANNER_PREF_KEYS = [
  'workStart',
  'workEnd',
  'peak',
  'lunchStart',
  'lunchEnd',
  'dipMin',
  'peakStart',
  'peakEnd',
  'avanzado',
  'workDays',
] as const satisfies readonly (keyof PlannerPrefs)[];

/** What the week planner keeps besides. */
const SESSION_KEYS = [
  'soloLibres',
  'cuota',
  'collectionId',
  'configurada',
] as const satisfies readonly (keyof PlannerPrefs)[];

export const ALL_PREF_KEYS = [...PLANNER_PREF_KEYS, ...SESSION_KEYS];

/** When somebody concentrates best: three hours from `inicio`, or a window of their own. */
export const PICOS_DE_ENERGIA = [
  {
    key: 'manana',
    // The blank tells the part of the day from the day after today.
    label: traducir('Mañana ').trim(),
    inicio: '8:00',
    hint: traducir('Das lo mejor apenas arrancás: tres horas desde las 8'),
  },
  {
    key: 'mediodia',
    label: traducir('Mediodía'),
    inicio: '10:00',
    hint: traducir('Levantás sobre el final de la mañana: tres horas desde las 10'),
  },
  {
    key: 'tarde',
    label: traducir('Tarde'),
    inicio: '15:00',
    hint: traducir('Das lo mejor en la segunda ola: tres horas desde las 15'),
  },
  {
    key: 'custom',
    label: traducir('A mano'),
    inicio: '—',
    hint: traducir('Elegís vos la ventana exacta de tu pico'),
  },
] as const;

/** The copy of the preferences that this device keeps. */
export function leerPreferenciasDelPlanificador(): PlannerPrefs {
  const stored = readJson(PLANNER_PREFS_KEY);
  return isRecord(stored) && !Array.isArray(stored) ? stored : {};
}

/** The days of the week on which blocks may be placed, 0 for Monday. There is always at least one. */
export function diasLaborales({ workDays }: PlannerPrefs): number[] {
  const days = Array.isArray(workDays) ? workDays.map(Number) : [];
  const known = days.filter((day) => Number.isInteger(day) && day >= 0 && day <= 6);
  if (known.length === 0) return [...PREFERENCIAS_PLANIFICADOR_DEFECTO.workDays];
  return [...new Set(known)].sort((a, b) => a - b);
}
