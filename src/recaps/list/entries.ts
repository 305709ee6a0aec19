import type { Meeting } from '../../records/meeting';
import type { RecapDay, RecapSeries } from './groups';

/** What stands in the list, one under the other. */
export type Entry =
  | { kind: 'day'; key: string; day: RecapDay }
  | { kind: 'series'; key: string; series: RecapSeries; isFolded: boolean }
  | { kind: 'loose'; key: string; count: number }
  | { kind: 'recap'; key: string; recap: Meeting; isFirst: boolean; isLast: boolean };

/** The rows of one card. In a series its head comes before the first. */
const rows = (recaps: readonly Meeting[], hasHead = false): Entry[] =>
  recaps.map((recap, index) => ({
    kind: 'recap',
    key: `r${recap.id}`,
    recap,
    isFirst: index === 0 && !hasHead,
    isLast: index === recaps.length - 1,
  }));

export const entriesOfDays = (days: readonly RecapDay[]): Entry[] =>
  days.flatMap((day): Entry[] => [{ kind: 'day', key: day.key, day }, ...rows(day.recaps)]);

export const entriesOfSeries = (
  series: readonly RecapSeries[],
  loose: readonly Meeting[],
  folded: ReadonlySet<string>,
): Entry[] => [
  ...series.flatMap((each): Entry[] => {
    const isFolded = folded.has(each.key);
    return [
      { kind: 'series', key: each.key, series: each, isFolded },
      ...(isFolded ? [] : rows(each.recaps, true)),
    ];
  }),
  ...(loose.length > 0 ? [{ kind: 'loose', key: 'loose', count: loose.length } as const] : []),
  ...rows(loose, true),
];

export const keyOf = ({ key }: Entry) => key;

/** About as high as each will be. */
export function heightOf(entry: Entry): number {
  if (entry.kind === 'day') return 34;
  if (entry.kind !== 'recap') return 60;
  const { parent_document_id: folder, entities = [] } = entry.recap;
  return 58 + (folder ? 23 : 0) + (entities.length > 0 ? 11 : 0) + (entry.isLast ? 16 : 0);
}
