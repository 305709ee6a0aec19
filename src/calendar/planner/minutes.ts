import { aHora, largoDeRango, minutosDeHora } from '../../records/durations';

export { aHora };

/** A stretch of a day, in minutes after midnight. */
export type Rango = readonly [start: number, end: number];

const DAY = 24 * 60;
/** What is left over when something is cut out of a stretch must be worth planning with. */
const SHORTEST = 15;

export const aMinutos = (hora: string | null | undefined): number => minutosDeHora(hora) ?? 0;

/** The hour that is as far from another one as before, over midnight, too. */
export const horaQueAcompana = (hora: string, antes: string, ahora: string): string =>
  aHora((aMinutos(hora) + aMinutos(ahora) - aMinutos(antes) + DAY) % DAY);

export const textoDeRango = ([start, end]: Rango) => `${aHora(start)}–${aHora(end)}`;

export const alcanza = (range: Rango) => largoDeRango(range) >= SHORTEST;

/** What two stretches share; its end lies before its start when they share nothing. */
export function cruce(a: Rango, b: Rango): Rango {
  return [Math.max(a[0], b[0]), Math.min(a[1], b[1])];
}

/** The range without the cut. */
export function restarRango(range: Rango, cut: Rango): Rango[] {
  if (largoDeRango(cruce(range, cut)) <= 0) return largoDeRango(range) > 0 ? [range] : [];
  const pieces: Rango[] = [
    [range[0], cut[0]],
    [cut[1], range[1]],
  ];
  return pieces.filter(alcanza);
}

export function restarRangos(ranges: readonly Rango[], cuts: readonly Rango[]): Rango[] {
  const whole = ranges.filter((range) => largoDeRango(range) > 0);
  return cuts.reduce<Rango[]>(
    (left, cut) => left.flatMap((piece) => restarRango(piece, cut)),
    whole,
  );
}

/** The free stretches of a range, in order. Busy ones may overlap each other. */
export function huecosLibres([start, end]: Rango, busy: readonly Rango[]): Rango[] {
  const free: Rango[] = [];
  let cursor = start;
  const within = busy.filter(([from, to]) => to > start && from < end).sort((a, b) => a[0] - b[0]);
  for (const [from, to] of within) {
    free.push([cursor, Math.min(from, end)]);
    cursor = Math.max(cursor, to);
  }
  free.push([cursor, end]);
  return free.filter((gap) => largoDeRango(gap) > 0);
}

/** How much of a stretch is taken. Where two things overlap, both count. */
export function minutosOcupados(start: number, length: number, busy: readonly Rango[]): number {
  const stretch: Rango = [start, start + length];
  return busy.reduce((sum, taken) => sum + Math.max(0, largoDeRango(cruce(stretch, taken))), 0);
}
