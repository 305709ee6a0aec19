import { createContext, useContext } from 'react';
import type { ScreenTask } from '../../records/task';
import type { Ancla } from '../../ui/kit';
import type { Eje } from './axis';
import type { useArrastre } from './useArrastre';

/** What opens over the timeline, at what was pressed. */
export interface Abierto {
  que: 'estado' | 'persona' | 'proyecto';
  task: ScreenTask;
  ancla: Ancla;
}

/** The same for every line, and while something is dragged. */
export interface Timeline {
  eje: Eje;
  /** A bar is never drawn narrower. */
  minimo: number;
  hoy: string;
  /** Neither the columns nor the groups say who has a task in charge. */
  conResponsable: boolean;
  nombreDePersona: (id: string) => string | undefined;
  agarrar: ReturnType<typeof useArrastre>['agarrar'];
  abrir: (abierto: Abierto) => void;
  /** The line in which somebody writes, by its key; it stays drawn wherever the grid is scrolled to. */
  escribirEn: (clave: string | null) => void;
}

export const TimelineContext = createContext<Timeline | null>(null);

export function useTimeline(): Timeline {
  const value = useContext(TimelineContext);
  if (!value) throw new Error('This is a part of the timeline');
  return value;
}
