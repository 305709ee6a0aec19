import { type RefObject, useState } from 'react';
import { flushSync } from 'react-dom';
import { type Linea, lineasEntre } from './lines';

/** Lines are drawn this far beyond what is in view, and again after as much scrolling. */
const PASO = 390;

interface Options {
  grid: RefObject<HTMLElement | null>;
  lineas: readonly Linea[];
  /** Of what is in view. */
  alto: number;
  /** The key of a line that is always drawn: what is being typed in it would be lost. */
  fija: string | null;
}

/** Of thousands of lines, those that somebody sees. */
export function useLineasVisibles({ grid, lineas, alto, fija }: Options) {
  const [step, setStep] = useState(0);
  const top = step * PASO;
  const visibles = lineasEntre(lineas, top - PASO, top + alto + 2 * PASO);
  const kept = lineas.find(({ clave }) => clave === fija);
  if (kept && !visibles.includes(kept)) visibles.push(kept);

  return {
    visibles,
    alDesplazar() {
      const next = Math.floor((grid.current?.scrollTop ?? 0) / PASO);
      // Before the picture in which they come into view.
      if (next !== step) flushSync(() => setStep(next));
    },
  };
}
