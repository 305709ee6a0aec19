import { createContext, useContext, useEffect, useMemo, useRef, useState } from 'react';
import type { ScreenTask } from '../../records/task';

interface HoveredDay {
  day: string;
  tasks: readonly ScreenTask[];
  cell: Element;
}

interface Hover {
  shown: HoveredDay | null;
  /** The pointer is on a day, or on its list. Null has nothing to show. */
  enter: (day: HoveredDay | null) => void;
  leave: () => void;
  close: () => void;
}

const STAYS_MS = 200;

/** The busy day that is pointed at. Its list stays for a moment, so that the pointer can go there. */
export function useHoveredDay(): Hover {
  const [shown, setShown] = useState<HoveredDay | null>(null);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);
  return useMemo(
    () => ({
      shown,
      enter(day) {
        clearTimeout(timer.current);
        setShown(day);
      },
      leave() {
        clearTimeout(timer.current);
        timer.current = setTimeout(() => setShown(null), STAYS_MS);
      },
      close: () => setShown(null),
    }),
    [shown],
  );
}

export const HoverContext = createContext<Hover>({
  shown: null,
  enter() {},
  leave() {},
  close() {},
});

export const useHover = () => useContext(HoverContext);
