import { traducir } from '../../i18n';

/** The sizes in which the interface can be drawn. */
export const ZOOM_STEPS = [
  { value: 0.8, label: 'Denso' },
  { value: 0.9, label: 'Compacto' },
  { value: 1, label: 'Normal' },
  { value: 1.1, label: traducir('Cómodo') },
  { value: 1.2, label: 'Amplio' },
] as const;

export const DEFAULT_ZOOM = 1;

/** The nearest step; the default wins a tie, then the smaller step. */
export function snapZoom(value: unknown): number {
  // Number(null) and Number('') are 0, which would read a missing choice as the densest one.
  if (value === null || value === undefined || value === '') return DEFAULT_ZOOM;
  const wanted = Number(value);
  if (!Number.isFinite(wanted)) return DEFAULT_ZOOM;
  let nearest = DEFAULT_ZOOM;
  for (const { value: step } of ZOOM_STEPS) {
    if (Math.abs(step - wanted) < Math.abs(nearest - wanted)) nearest = step;
  }
  return nearest;
}

export const zoomPercent = (zoom: number) => Math.round(zoom * 100);
