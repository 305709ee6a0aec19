/** Something that the assistant would make for somebody. */
export interface PasoDelPlan {
  tipo: 'tarea' | 'renglon' | 'documento';
  /** The task, the line of a daily note, or what the document is called. */
  texto: string;
  /** What else the task or document says, as Markdown. */
  detalle?: string | null | undefined;
  /** When the task is due, or the day whose note the line belongs to. */
  fecha?: string | null | undefined;
  /** The hour of that day at which a task reminds of itself. */
  hora?: string | null | undefined;
  /** Who does the task, else what it is for. */
  entidad?: string | null | undefined;
}

/** What became of a step: where it is now, or why it couldn't be done. */
export type PasoHecho = Pick<PasoDelPlan, 'tipo' | 'texto' | 'fecha' | 'hora'> &
  ({ id: number; error?: never } | { id?: never; error: string });
