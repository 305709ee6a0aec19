/** What of a recap is its reader's own. */
export interface OwnPart {
  /** As Markdown, perhaps edited by them. Null where nothing in the recap is theirs. */
  contenido: string | null;
  /** Of what they made of it; null as long as nobody has edited it. */
  contenido_hash: string | null;
  /** What they said. */
  dicho: OwnMoment[];
  /** Where others named them. */
  menciones: OwnMoment[];
  tareas: { id: number; titulo: string }[];
}

export interface OwnMoment {
  texto: string;
  /** Who said it, where that is known. */
  de: string | null;
  /** Seconds from the beginning of the meeting, where something tells. */
  segundo: number | null;
}
