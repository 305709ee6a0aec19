import type { Canvas } from './canvas';
import type { WebClip } from './clip';
import type { Meeting } from './meeting';
import type { Herramienta } from './task';

/** What a person may do with something that was shared with them. */
export type Permission = 'view' | 'edit';

/** What can be shared, with one person or a team. */
export const RECURSOS = ['document', 'meeting', 'board'] as const;
export type Recurso = (typeof RECURSOS)[number];

/** Documents and recaps count their ids; a board's is a UUID. */
export type RecursoId = string | number;

/** One person with whom something is shared directly. */
export type Colaborador = {
  user_id: string;
  email: string;
  permission: Permission;
  /** Documents: with everything below them. */
  include_tree: boolean;
  /** Taking this share away doesn't take the thing away. */
  tambien_por_team: boolean;
  /** Has placed it in a workspace. */
  acepto: boolean;
  /** The user gave it to them, and may take it back whoever else decides about the thing. */
  es_mio: boolean;
};

/** One team with which something is shared. */
export type TeamDeRecurso = {
  team_id: string;
  nombre: string;
  miembros: number;
  permission: Permission;
  include_tree: boolean;
  es_mio: boolean;
};

type NombreDeTeam = { id: string; nombre: string };

// Teams

/** A group of people: what is shared with it reaches all of them. */
export type Team = NombreDeTeam & {
  descripcion: string;
  /** Who made it. */
  de: string;
  miembros: number;
  compartidos: number;
  /** The most that the user may do with anything that comes through it. */
  mi_permiso?: Permission;
};

export type ListaDeTeams = { mios: Team[]; soy_miembro: Team[] };

export type MiembroDeTeam = {
  user_id: string;
  email: string | null;
  permission: Permission;
  invitado_por: string | null;
  created_at: string;
  /** Who that account is in the atlases of the person who looks. */
  atlas: { id: number; nombre: string; workspace: string }[];
};

export type CompartidoConTeam = {
  recurso: Recurso;
  recurso_id: RecursoId;
  nombre: string;
  permission: Permission;
  include_tree: boolean;
  workspace: string;
};

export type DetalleDeTeam = {
  team: Pick<Team, 'id' | 'nombre' | 'descripcion' | 'de'>;
  es_duenio: boolean;
  miembros: MiembroDeTeam[];
  compartidos: CompartidoConTeam[];
};

// What reaches the user, and what the user lets others have

/** Something that others share with the user, by one way or several. */
export type CompartidoConmigo = {
  recurso: Recurso;
  recurso_id: RecursoId;
  nombre: string;
  fecha: string;
  permission: Permission;
  directo: boolean;
  include_tree: boolean;
  via_teams: readonly NombreDeTeam[];
  /** Who shares it, and their address. */
  de: string | null;
  email: string | null;
  shared_at: string | null;
  origen_workspace: string;
  origen_workspace_id: string;
  /** Where the user placed it; null until then. */
  workspace: string | null;
  workspace_id: string | null;
  /** Boards: what their owner stored, without the id that it has there. */
  definicion?: Record<string, unknown>;
  /** Recaps: how their summary begins, by which a list finds them. */
  notes_preview?: string | null;
};

export type PersonaConLaQueComparto = {
  user_id: string;
  email: string;
  items: {
    recurso: Recurso;
    recurso_id: RecursoId;
    nombre: string;
    directo: boolean;
    permiso_directo: Permission | null;
    /** The widest of all ways. */
    permission: Permission;
    via_teams: readonly NombreDeTeam[];
    workspace: string;
    workspace_id: string;
    include_tree: boolean;
  }[];
  teams: (NombreDeTeam & { permission: Permission })[];
  atlas: {
    id: number;
    nombre: string;
    workspace: string;
    estado: EstadoDeVinculo;
    permission: Permission;
  }[];
};

type EstadoDeVinculo = 'aceptado' | 'pendiente';

/** An invitation may also be to be a person of somebody's atlas. */
type Invitacion = {
  recurso: Recurso | 'atlas';
  recurso_id: RecursoId;
  nombre: string;
  via_teams: readonly NombreDeTeam[];
  directo: boolean;
  include_tree: boolean;
};

type MiEspacio = { id: string; name: string };

export type InvitacionPendiente = {
  para_vos: (Invitacion & {
    de: string | null;
    origen_workspace: string;
    permission: Permission;
  })[];
  de_vos: (Invitacion & {
    user_id: string | null;
    a: string;
    /** Boards are the person's own and name none. */
    workspace: string | null;
    workspace_id: string;
  })[];
  mis_espacios: MiEspacio[];
};

/** People of atlases that are tied to an account. */
export type VinculosDelAtlas = {
  mios: {
    id: number;
    nombre: string;
    email: string;
    user_id: string | null;
    workspace: string;
    workspace_id: string;
    estado: EstadoDeVinculo;
    permission: Permission;
  }[];
  conmigo: {
    id: number;
    nombre: string;
    de: string | null;
    origen_workspace: string;
    workspace: string | null;
    estado: EstadoDeVinculo;
  }[];
  mis_espacios: MiEspacio[];
};

/** A document or recap of a workspace with everybody who has it from outside. */
export type ConColaboradores = {
  id: number;
  name: string;
  collaborators: Omit<Colaborador, 'tambien_por_team' | 'acepto'>[];
  teams: Omit<TeamDeRecurso, 'miembros'>[];
};

/** A document of a workspace of which others see more than itself. */
export type ArbolVisto = {
  id: number;
  name: string;
  /** People and teams from outside that see whatever lies in it. */
  quienes: string[];
  /** Those who see the document alone, with its files. */
  quienes_sin_arbol: string[];
  /** So does everybody with its link, as far as documents go. */
  es_publico: boolean;
};

/** What lies in the trees that others shared with the user, besides their documents. */
export type ItemsInTrees = {
  meetings: Meeting[];
  canvases: Canvas[];
  clips: (WebClip & Pick<Canvas, 'shared' | 'shared_permission'>)[];
};

// Publishing

export type ClaseDePublicacion = 'document' | 'meeting' | 'artifact';

/** Where on this site it is read. */
export const direccionPublica = (kind: ClaseDePublicacion, slug: string) =>
  `/${kind === 'artifact' ? 'a' : 'share'}/${slug}`;

/** Whether anybody with its link may read something. The link stays the same when it is published again. */
export type Publicacion = {
  slug: string | null;
  is_public: boolean;
  include_tree: boolean;
  /** Who made the item, as they call themselves. */
  propietario: string | null;
};

/** One published item of a workspace. */
export type Publicado = { kind: ClaseDePublicacion; id: number; slug: string; name: string };

// Boards

/** What of a board lives in outside tools: its guests see that, but can't change it. */
export type ResumenDeExternas = {
  /** There is something of the kind, now or by its conditions later. */
  hay: boolean;
  herramientas: Herramienta[];
  /** How many tasks of each the board brings today. */
  clickup: number;
  jira: number;
  /** Conditions that name something of a tool. */
  entidades: { nombre: string; herramienta: Herramienta }[];
  /** The owner agreed to share them. */
  confirmadas: boolean;
  /** The owner chose to leave them out. */
  sinExternas: boolean;
};

/** An own board of which the server has a copy, because it was to be shared. */
export type TableroPromovido = {
  /** Its id among the owner's boards. */
  pref_id: string;
  board_id: string;
  nombre: string;
  /** How many people have it, also through teams. */
  colaboradores: number;
  /** Those who have it directly. */
  gente: Pick<Colaborador, 'user_id' | 'email' | 'permission'>[];
  teams: Pick<TeamDeRecurso, 'team_id' | 'nombre'>[];
};
