import type { Definition } from './dailyNote';
import type { Document } from './document';
import type { Meeting } from './meeting';
import type { Task } from './task';

export const relationTypes = [
  'hierarchy',
  'client',
  'partner',
  'team',
  'subarea',
  'area',
  'org',
  'holding',
] as const;

export type RelationType = (typeof relationTypes)[number];

/** A relation that somebody saved. In a hierarchy `from` is part of `to`. */
export type EntityRelation = {
  id: number;
  from_entity_id: number;
  to_entity_id: number;
  relation_type: RelationType;
};

/** What ties entities together without anybody having said so. */
export type AtlasGraphEdges = {
  /** Their articles name each other. */
  wiki: [from: number, to: number][];
  /** They appear together more often than chance has it. */
  semantic: { from_id: number; to_id: number; npmi: number; together: number }[];
  /** The same where one of them isn't confirmed. */
  sombras?: { from_id: number; to_id: number; veces: number }[];
};

export type EntityInsights = {
  similar: { id: number; name: string; type: string }[];
  relations: { id: number; name: string; type: string; together: number; lift: number }[];
  cooccurrence: { id: number; together: number }[];
  /** In how many things the entity appears. */
  centroid_chunks?: number;
};

/** By an entity's id: those of the same name in the user's other workspaces. */
export type Namesakes = Record<
  string,
  { id: number; canonical_name: string; workspace: string; workspace_id: string }[]
>;

/** An entity that an unconfirmed one may be. */
export type CandidataDeSombra = {
  id: number;
  canonical_name: string;
  type: string;
  /** Talked about alike, named alike, or both. */
  motivo: 'tema' | 'nombre' | 'ambos';
};

/** A project that seems to be part of another one: nearly all its meetings were with that. */
export type SugerenciaDeJerarquia = {
  hijo: { id: number; nombre: string };
  padre: { id: number; nombre: string };
  juntas: number;
  del_hijo: number;
  ejemplos?: string[];
};

/** What can be filed under an entity, by the names that it is dragged under. */
export const CONCEPTOS_ASOCIABLES = [
  'documento',
  'canvas',
  'clip',
  'archivo',
  'artefacto',
  'recap',
  'evento',
] as const;

export type ConceptoAsociable = (typeof CONCEPTOS_ASOCIABLES)[number];

/** What is filed under an entity, and for a project also in the folder that has its name. */
export type CarpetaDeEntidad = Record<
  'docs' | 'recaps' | 'canvas' | 'archivos' | 'artefactos' | 'clips',
  FolderItem[]
> & { subproyectos: { id: number; nombre: string; recaps: number }[] };

export type FolderItem = {
  id: number;
  nombre: string;
  /** What an artifact holds. */
  tipo?: string;
  /** It lies in no other document. */
  raiz?: boolean;
  /** The document that it lies in. */
  en?: string | null;
  /** Somebody filed it under the entity: it doesn't only lie in the folder of that name. */
  etiquetado?: boolean;
  fecha: string;
};

export type EntityDossier = {
  notes: { date: string; snippet: string }[];
  relations: EntityRelation[];
  /** Those to do, then those done. */
  tasks: Task[];
  /** How many more of each there are. */
  tasks_left: { tareas: number; hitos: number };
  definitions: Definition[];
  documents: (Document & { excerpt?: string })[];
  /** Those whose text names it, and that aren't filed under it. */
  documents_naming?: (Document & { excerpt?: string })[];
  meetings: Meeting[];
  carpeta: CarpetaDeEntidad | null;
};

type NamedEntity = { id: number; name: string };

export const TIPOS_DE_APORTE = ['definicion', 'conclusion', 'correccion'] as const;

/** What somebody told of an entity through an assistant, for its article. */
export type Aporte = {
  id: number;
  tipo: (typeof TIPOS_DE_APORTE)[number];
  texto: string;
  date: string;
};

/** The article about an entity. */
export type AtlasPage = {
  page: {
    body_md: string;
    summary: string;
    /** There is material that it doesn't know yet. */
    is_stale: boolean;
    built_at: string;
    citations: {
      n: number;
      source_type: 'document' | 'meeting' | 'daily_note';
      source_id: number | string;
      title?: string;
      date?: string;
    }[];
  } | null;
  aportes?: Aporte[];
  links: NamedEntity[];
  backlinks: NamedEntity[];
};

export type AtlasHistoryEvent = {
  id: number;
  at: string;
  accion: string;
  origen: 'manual' | 'mcp' | 'automatico' | 'desconocido';
  cliente?: string | null;
  propio?: boolean;
  entity_id?: number | null;
  entity_name?: string;
  detalle?: Record<string, unknown>;
};

export type AtlasHistoryPage = { items: AtlasHistoryEvent[]; siguiente: number | null };
