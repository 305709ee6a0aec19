import { createContext, useContext } from 'react';

/**
 * What a row is about. Whoever hears its buttons one by one, away from the row, hears that with each:
 * put `<RowName value={title}>` around the row, or around its buttons.
 */
export const RowName = createContext('');

export function useLabelInRow(label: string): string {
  const row = useContext(RowName);
  return row ? `${label}: ${row}` : label;
}
