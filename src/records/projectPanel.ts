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
    /** "proyecto": it is this one project. */
    origen?: string;
    miembros?: MiembroDeFrente[];
    /** Each group lets in what is about all of its members. */
    regla?: { grupos?: MiembroDeFrente[][] } | null;
  } | null;
  tareas?: { id: Id }[];
  /** How the events of the calendar that belong to it are known. */
  criterio_eventos?: { nombres?: string[]; series?: string[] } | null;
};

export type PanelDeProyectos = {
  catalogo?: { id: Id; nombre?: string; type?: string }[];
  proyectos?: EntradaDelPanel[];
  abandonados?: EntradaDelPanel[];
  /** Tasks of no entry. */
  huerfanas?: { id: Id }[];
};

/** What the latest recaps say about the projects. */
export type LecturaDelPanel = {
  hechas?: ({ tarea_id: Id } & Partial<EvidenciaDeHecha>)[];
};
