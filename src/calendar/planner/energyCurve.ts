import { between } from '../../records/between';
import type { DayZones } from './dayZones';
import type { Rango } from './minutes';

/** Energy goes from 0 to 1. */
export interface EnergyPoint {
  minute: number;
  energy: number;
}

/** How the energy of a day rises to its peak, falls after lunch and comes back for a while. */
export function energyCurve(zones: DayZones): EnergyPoint[] {
  const { deep, lunch, dip, wave, desde, hasta } = zones;
  const around: [minute: number | undefined, energy: number][] = [
    [desde, 0.5],
    [zones.startMin, 0.55],
    [lunch?.[0], 0.52],
    [lunch?.[1], 0.42],
    [dip ? middle(dip) : undefined, 0.16],
    [wave?.[0], 0.45],
    [wave ? middle(wave) : undefined, 0.7],
    [zones.usableEnd, 0.4],
    [hasta, 0.28],
  ];
  const energies = new Map<number, number>([
    [deep[0], 0.86],
    [middle(deep), 1],
    [deep[1], 0.84],
  ]);
  for (const [at, energy] of around) {
    if (at === undefined || (at > deep[0] && at < deep[1])) continue;
    const minute = between(at, desde, hasta);
    energies.set(minute, Math.max(energy, energies.get(minute) ?? 0));
  }
  return [...energies]
    .map(([minute, energy]) => ({ minute, energy }))
    .sort((a, b) => a.minute - b.minute);
}

const middle = ([start, end]: Rango) => (start + end) / 2;

/** The energy of the whole day, each moment weighing the same. */
export function energiaMedia(zones: DayZones): number {
  const points = energyCurve(zones);
  let area = 0;
  let length = 0;
  for (const [index, point] of points.entries()) {
    const before = points[index - 1];
    if (!before) continue;
    const minutes = point.minute - before.minute;
    area += ((before.energy + point.energy) / 2) * minutes;
    length += minutes;
  }
  return length > 0 ? area / length : (points[0]?.energy ?? 0);
}

/** A line through the points that is level at each of them, as the path of a drawing. */
export function trazoSuave(points: readonly { x: number; y: number }[]): string {
  return points
    .map(({ x, y }, index) => {
      const before = points[index - 1];
      if (!before) return `M${x} ${y}`;
      const half = (before.x + x) / 2;
      return `C${half} ${before.y} ${half} ${y} ${x} ${y}`;
    })
    .join('');
}
