/** Where the sections stand: in a bar at the top, or in a column on the left. */
export const NAV_POSITIONS = ['arriba', 'izquierda'] as const;
export type NavPosition = (typeof NAV_POSITIONS)[number];

export function normaliseNavPosition(value: unknown): NavPosition {
  return value === 'arriba' ? 'arriba' : 'izquierda';
}
