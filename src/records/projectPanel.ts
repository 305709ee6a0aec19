/** What a recap says of a task that seems to be done already. */
export type EvidenciaDeHecha = {
  por_que: string;
  reunion: { id: number | string; nombre: string } | null;
};

type Id = number | string;

/** Somebody or something that a workstream is made of. */
export type MiembroDeFrente = { id: Id; nombre?: string; tipo?: string };

/** A project of the panel, with the workstream that it belongs to or stands for. */
export type EntradaDelPanel = {
  /** 0 or less: a workstream without a project of its own. */
  id: Id;
  nombre?: string;
  frente?: {
    clave?: string;
    nombre?: string;
    /** What it is for. */
    objetivo?: string;
    /** "proyecto": it is this one project. */
    origen?: string;
    miembros?: MiembroDeFrente[];
    /** Each group lets in what is about all of its members. */
    regla?: { grupos?: MiembroDeFrente[][] } | null;
  } | null;
  tareas?: { id: Id }[];
  /** How the events of the calendar that belong to it are known. */
  criterio_eventos?: { nombres?: string[]; series?: string[] } | null;
} & Partial<ActividadDeProyecto>;

/** What went on in a project. Minutes are estimates. */
export type ActividadDeProyecto = {
  /** The day on which somebody added it to the atlas. */
  creado: string;
  /** Days since anything moved; null where nothing ever did. */
  dias_quieto: number | null;
  dedicacion_30d: number;
  /** Its share of all the time of those days, in percent. */
  parte_30d: number;
  dedicacion_7d: number;
  desglose_30d: DesgloseDeTiempo;
};

/** Minutes by where they come from. */
export type DesgloseDeTiempo = {
  reuniones: number;
  diario: number;
  /** How many lines of the daily notes those are. */
  renglones: number;
  tareas: number;
};

/** What of the last 30 days belongs to no project. */
export type TiempoSinProyecto = {
  /** Its share of all the time, in percent. */
  parte: number;
  reuniones: number;
  renglones: number;
  tareas: number;
  ultimas_reuniones: { id: Id; fecha: string; nombre: string }[];
};

export type PanelDeProyectos = {
  /** The day that it is for whoever asked. */
  hoy?: string;
  /** The time in it is that of several people. */
  de_varios?: boolean;
  catalogo?: { id: Id; nombre?: string; type?: string }[];
  proyectos?: EntradaDelPanel[];
  abandonados?: EntradaDelPanel[];
  /** Tasks of no entry. */
  huerfanas?: { id: Id }[];
  /** What recaps proposed, nobody took, and no project has. */
  propuestas?: { id: Id; titulo: string }[];
  sin_proyecto?: TiempoSinProyecto;
  /** What the last digest says of each entry, by its id. */
  digest?: { fecha: string; por_tarjeta: Record<string, string[]> } | null;
};

/** What the latest recaps say about the projects. */
export type LecturaDelPanel = {
  hechas?: ({ tarea_id: Id } & Partial<EvidenciaDeHecha>)[];
};

/** The panel with what the recaps say, as both are read at once. */
export type PanelLeido = { panel: PanelDeProyectos; lectura: LecturaDelPanel };
