import { useEffect, useEffectEvent, useMemo } from 'react';
import { claveSinAcentos } from '../../records/names';
import { useDayLines } from '../lines/context';
import { useIgnoradas } from '../lines/useIgnoradas';
import type { DayNote } from '../store/DayNote';
import { useEntidades } from './context';
import type { NamedEntity } from './localEntities';

/** The names that the text of a day shows as pills, and those that complete themselves in it. */
export function useDailyEntities(day: DayNote) {
  const { guardadas, todas, aprender } = useEntidades();
  const { entities } = useDayLines(day).reading;
  const ignoradas = useIgnoradas(day.date);

  const learn = useEffectEvent(() => aprender(day.date, entities));
  // A day is read again and again, and mostly names the same.
  const found = JSON.stringify(entities);
  // biome-ignore lint/correctness/useExhaustiveDependencies: whenever it names somebody else.
  useEffect(() => learn(), [found]);

  return useMemo(() => {
    // The same lists for every day are prepared once for all their editors.
    if (ignoradas.size === 0) return { pildoras: guardadas, completables: todas };
    const isShown = ({ canonical_name }: NamedEntity) =>
      !ignoradas.has(claveSinAcentos(canonical_name));
    return { pildoras: guardadas.filter(isShown), completables: todas.filter(isShown) };
  }, [guardadas, todas, ignoradas]);
}
