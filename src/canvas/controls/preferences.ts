/*
 * Keeps drawing preferences in React state and mirrors them in text storage. A value is read from
 * storage when the hook mounts, and a change writes storage before state. Each caller has its own
 * state, so a change in one mounted component doesn't reach another.
 */
import { useState } from 'react';
import { readText, writeText } from '../../platform/storage';

export const STICKY_NOTE_COLORS = [
  ...['#fff9b1', '#d5f692', '#a6ccf5', '#ffcee0', '#ffd599', '#d0c6ff', '#e6e6e6'],
];
export const PEN_WIDTHS = [1, 2, 4, 8];

/** How this device's person likes to draw, on every board. */
function useStored<Value>(
  key: string,
  read: (text: string | null) => Value,
  write: (value: Value) => string,
) {
  const [value, setValue] = useState(() => read(readText(key)));
  const change = (next: Value) => {
    writeText(key, write(next));
    setValue(next);
  };
  return [value, change] as const;
}

/**
 * On until someone turns it off: null reads as on, and so does '1', while other text reads as off.
 */
const useSwitch = (key: string) =>
  useStored(
    key,
    (text) => text === null || text === '1',
    (on) => (on ? '1' : '0'),
  );

export function useDrawingPreferences() {
  const [iman, setIman] = useSwitch('qv_canvas_iman');
  const [grilla, setGrilla] = useSwitch('qv_canvas_grilla');
  const [colorSticky, setColorSticky] = useStored(
    'qv_canvas_color_sticky',
    (text) => text || '#fff9b1',
    String,
  );
  // Stored text counts only if it names one of the widths: '4' gives 4, while '3' or null gives 2.
  const [grosorLapiz, setGrosorLapiz] = useStored(
    'qv_canvas_grosor_lapiz',
    (text) => PEN_WIDTHS.find((width) => String(width) === text) ?? 2,
    String,
  );
  return {
    iman,
    grilla,
    colorSticky,
    grosorLapiz,
    setColorSticky,
    setGrosorLapiz,
    alternarIman: () => setIman(!iman),
    alternarGrilla: () => setGrilla(!grilla),
  };
}

export type DrawingPreferences = ReturnType<typeof useDrawingPreferences>;
