import { expect, test } from 'vitest';
import type { ScreenTask } from '../../records/task';
import { aplicarTopeDeCierre } from './closedCut';

const now = Date.parse('2027-03-31T12:00:00Z');
const closed = (id: number, completed_at: string | null): ScreenTask => ({
  id,
  title: 'x',
  status: 'completed',
  completed_at,
});
const many = Array.from({ length: 40 }, (_, day) =>
  closed(day, new Date(now - day * 86_400_000).toISOString()),
).reverse();

test.each([
  ['25', 25],
  ['d30', 32],
  ['todo', 41],
  ['d7', 25],
])(
  'the cut "%s" keeps the latest %i, and those without a date as long as there is room',
  (id, count) => {
    const shown = aplicarTopeDeCierre([closed(99, null), ...many], id, now);
    expect(shown).toHaveLength(count);
    expect(shown[0]?.id).toBe(0);
    if (id !== '25' && id !== 'd7') expect(shown.at(-1)?.id).toBe(99);
  },
);
