import { between } from '../../records/between';
import { largoDeRango } from '../../records/durations';
import { picoDeEnergia } from '../../records/energyPeak';
import type { PlannerPrefs } from '../../records/profile';
import { aHora, alcanza, aMinutos, cruce, type Rango, restarRangos, textoDeRango } from './minutes';
import { PICOS_DE_ENERGIA, PREFERENCIAS_PLANIFICADOR_DEFECTO } from './preferences';

/** What a work day is good for. Everything in minutes after midnight, lists in order. */
export interface DayZones {
  startMin: number;
  endMin: number;
  /** Nothing is planned after it. */
  usableEnd: number;
  /** The last half hour, free for what ran late. */
  buffer: Rango;
  lunch: Rango | null;
  /** After lunch nobody is at their best. */
  dip: Rango | null;
  /** From the end of the dip on. */
  wave: Rango | null;
  /** The whole peak of concentration, which may lie outside the work day. */
  deep: Rango;
  /** What of the peak can be planned. */
  deepPlan: Rango[];
  /** Work time outside the peak. */
  shallow: Rango[];
  /** Waking hours outside the work day, and what of the peak falls into them. */
  fuera: Rango[];
  deepFuera: Rango[];
  /** The span that charts draw. */
  desde: number;
  hasta: number;
}

const BUFFER = 30;
const LONGEST_DIP = 120;
const WAKING_HOURS: Rango = [7 * 60, 22 * 60];

export function computeDayZones(prefs: PlannerPrefs = {}): DayZones {
  const usual = PREFERENCIAS_PLANIFICADOR_DEFECTO;
  const startMin = aMinutos(prefs.workStart || usual.workStart);
  const endMin = Math.max(startMin, aMinutos(prefs.workEnd || usual.workEnd));
  const usableEnd = Math.max(startMin, endMin - BUFFER);

  const meal: Rango = [
    aMinutos(prefs.lunchStart ?? usual.lunchStart),
    aMinutos(prefs.lunchEnd ?? usual.lunchEnd),
  ];
  const eatsAtWork = largoDeRango(meal) > 0 && meal[0] > startMin && meal[0] < usableEnd;
  const lunch: Rango | null = eatsAtWork ? [meal[0], Math.min(meal[1], usableEnd)] : null;
  const dipLength = between(prefs.dipMin ?? usual.dipMin, 0, LONGEST_DIP);
  const dip: Rango | null = lunch && [lunch[1], Math.min(lunch[1] + dipLength, usableEnd)];
  const wave: Rango | null = dip && [dip[1], usableEnd];

  const deep = picoDeEnergia(prefs);
  const work: Rango[] = [[startMin, lunch ? lunch[0] : usableEnd], ...ifLong(wave)];
  const deepPlan = sharedWith(deep, work);
  const around: Rango[] = [
    [Math.min(WAKING_HOURS[0], startMin), startMin],
    [endMin, Math.max(WAKING_HOURS[1], endMin)],
  ];
  const fuera = restarRangos(around.filter(alcanza), ifLong(meal));

  return {
    startMin,
    endMin,
    usableEnd,
    buffer: [usableEnd, endMin],
    lunch,
    dip: ifLong(dip)[0] ?? null,
    wave: ifLong(wave)[0] ?? null,
    deep,
    deepPlan,
    shallow: restarRangos(work, deepPlan),
    fuera,
    deepFuera: sharedWith(deep, fuera),
    desde: Math.min(startMin, deep[0]),
    hasta: Math.max(endMin, deep[1]),
  };
}

const ifLong = (range: Rango | null): Rango[] => (range && largoDeRango(range) > 0 ? [range] : []);

const sharedWith = (range: Rango, others: readonly Rango[]) =>
  others.map((other) => cruce(other, range)).filter(alcanza);

/** A profile in one line: the moment of the peak, its hours, and the hours of work. */
export function resumenDeEnergia(prefs: PlannerPrefs = {}) {
  const whole = { ...PREFERENCIAS_PLANIFICADOR_DEFECTO, ...prefs };
  return {
    momento: PICOS_DE_ENERGIA.find(({ key }) => key === whole.peak)?.label ?? '',
    pico: textoDeRango(computeDayZones(whole).deep),
    jornada: `${whole.workStart}–${whole.workEnd}`,
  };
}

/** The peak as the times that a window of one's own starts from. */
export function ventanaDelPico(prefs: PlannerPrefs) {
  const [start, end] = computeDayZones(prefs).deep;
  return { peakStart: aHora(start), peakEnd: aHora(end) };
}
