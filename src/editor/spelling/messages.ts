export interface Mala {
  palabra: string;
  /** What to write in its place, where there is one such word. */
  bien: string | null;
}

export type SpellWorkerMessage = ToSpellWorker | FromSpellWorker;

export type ToSpellWorker =
  | { tipo: 'cargar'; urls: Record<'esAff' | 'esDic' | 'enAff' | 'enDic', string> }
  /** Which of the words are wrong. */
  | { tipo: 'revisar'; n: number; palabras: string[] }
  /** What the dictionary offers for wrong ones. Takes longer. */
  | { tipo: 'sugerir'; n: number; palabras: string[] };

export type FromSpellWorker =
  | { tipo: 'listo' }
  | { tipo: 'error'; error: string }
  | { tipo?: undefined; n: number; malas: Mala[] };
