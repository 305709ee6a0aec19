/** A line of a daily note as the classifier saw it. */
export interface IntelSentence {
  id: string | number;
  cls: string;
  text: string;
}

/** The state of each line, by its normalised text. */
export type EstadosDeLineas = ReadonlyMap<string, { estado?: string }>;
