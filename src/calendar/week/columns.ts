/** A stretch of a day, in minutes after midnight. */
export interface Timed {
  sMin: number;
  eMin: number;
}

/** Where something stands among those that it overlaps. */
export interface Place {
  col: number;
  cols: number;
}

/** Lays what overlaps side by side. What only touches has all of the width. */
export function columnasDeSolapados(items: readonly Timed[]): Place[] {
  const places: Place[] = items.map(() => ({ col: 0, cols: 1 }));
  const inOrder = items
    .map((item, index) => ({ ...item, index }))
    .sort((a, b) => a.sMin - b.sMin || a.eMin - b.eMin);
  /** Those that overlap in a chain, and where each of their columns ends. */
  let group: number[] = [];
  let ends: number[] = [];
  const close = () => {
    for (const index of group) places[index] = { col: places[index]?.col ?? 0, cols: ends.length };
    group = [];
    ends = [];
  };
  for (const { sMin, eMin, index } of inOrder) {
    if (ends.every((end) => end <= sMin)) close();
    const free = ends.findIndex((end) => end <= sMin);
    const col = free < 0 ? ends.length : free;
    ends[col] = eMin;
    group.push(index);
    places[index] = { col, cols: 1 };
  }
  close();
  return places;
}

export const geometriaDeColumna = ({ col, cols }: Place): { left: string; width: string } =>
  cols <= 1
    ? { left: '2px', width: 'calc(100% - 4px)' }
    : {
        left: `calc(${(col / cols) * 100}% + 2px)`,
        width: `calc(${100 / cols}% - 3px)`,
      };
