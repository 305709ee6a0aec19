import type { ConClaridad } from '../../records/ambiguity';

/** Task, decision, something already done, reminder. */
export type MarkClass = 'T' | 'D' | 'M' | 'R';

/** How a marked line ended: its task was done or discarded, its reminder has rung. */
export type EstadoDeMarca = 'hecha' | 'cancelada' | 'sonado';

/** A line of a daily note as the classifier saw it. Classes that aren't known are left out. */
export interface IntelSentence extends ConClaridad {
  id: string | number;
  cls: string;
  text: string;
  /** The words of the task that it became, where they differ. */
  textoTarea?: string | null;
  estado?: EstadoDeMarca | null;
  /** Somebody chose the class. */
  declarada?: boolean;
  /** Days that it names, as "09/03/2026". */
  dates?: readonly { normalized?: string | null }[] | null;
  urg?: boolean;
}

/** The state of each line, by its words without case and accents. */
export type EstadosDeLineas = ReadonlyMap<string, { estado?: EstadoDeMarca | null }>;
