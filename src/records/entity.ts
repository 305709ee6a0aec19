import { claveSinAcentos } from './names';

/** What an entity can be. */
export const entityTypes = ['person', 'organization', 'project', 'category', 'entity'] as const;

export type EntityTypeKey = (typeof entityTypes)[number];

/** The words that stored data has for them, without case and accents. */
const TIPO_POR_PALABRA: ReadonlyMap<string, EntityTypeKey> = new Map(
  Object.entries({
    person: ['person', 'people', 'persona', 'personas'],
    organization: ['organization', 'organizations', 'organizacion', 'client', 'clients', 'cliente'],
    project: ['project', 'projects', 'proyecto'],
    category: ['category', 'categoria', 'topico'],
    entity: ['entity', 'entities', 'etiqueta'],
  } satisfies Record<EntityTypeKey, string[]>).flatMap(([type, words]) =>
    words.map((word) => [word, type as EntityTypeKey]),
  ),
);

export function normalizarTipoDeEntidad(word: string | null | undefined): EntityTypeKey {
  return TIPO_POR_PALABRA.get(claveSinAcentos(word)) ?? 'entity';
}

/** Somebody or something of the atlas. Replies may leave out anything but the identity. */
export type KnowledgeEntity = {
  id: number | string;
  workspace_id?: string;
  canonical_name: string;
  aliases?: string[];
  /** "client" counts as an organization. */
  type?: EntityTypeKey | 'client';
  entity_type?: EntityTypeKey | 'client';
  context?: string | null;
  description?: string | null;

  /** "sombra": nobody has confirmed it, the server inferred it from loose mentions. */
  confianza?: 'sombra' | 'confirmada';
  probable?: boolean;
  evidencia?: number;
  /** On how many days it was named. */
  dias_con_mencion?: number;
  dias_activos_sin_mencion?: number;

  /** The person who is the signed-in user. */
  es_yo?: boolean;
  /** Another member: only they change how they are called, in their profile. */
  es_miembro?: boolean;
  is_favorite?: boolean;
  occurrence_count?: number;
  dias_quieto?: number;
  relations_cache?: RelationsCache | null;
  external_source?: 'clickup' | 'jira' | null;

  linked_email?: string | null;
  link_status?: 'accepted' | 'pending' | null;
  linked_user_id?: string | null;
  link_permission?: 'edit' | 'view' | null;
  /** People and teams from outside that see its tasks on a board that somebody shared. */
  invitados?: readonly string[];

  created_at?: string;
  updated_at?: string;
  deleted_at?: string | null;
  merged_into?: number | string | null;
};

export const tipoDeEntidad = ({
  type,
  entity_type,
}: Pick<KnowledgeEntity, 'type' | 'entity_type'>): EntityTypeKey =>
  normalizarTipoDeEntidad(type ?? entity_type);

/** Nobody has made or confirmed it: the server inferred it from loose mentions. */
export const isUnconfirmed = ({ confianza }: Pick<KnowledgeEntity, 'confianza'>) =>
  confianza === 'sombra';

type Linkable = Pick<
  KnowledgeEntity,
  'type' | 'entity_type' | 'es_yo' | 'es_miembro' | 'linked_email' | 'invitados'
>;

/** Who sees more where two become one, as whoever asks for it was told. */
export interface ToldOfMerge {
  account?: string | null | undefined;
  guests?: readonly string[] | undefined;
}

export function toldOfMerge(first: Linkable, second: Linkable) {
  const { sees, guests } = seenAfterMerge(first, second);
  return { account: sees, guests };
}

const isMember = ({ es_yo, es_miembro }: Linkable) => Boolean(es_yo || es_miembro);

/**
 * Whose account sees everything of both once the first has become a part of the second, and whose no longer sees what
 * it saw. Only people have an account, members one of their own; a member always survives. `guests` see the tasks of
 * both, on boards that ask for one of them.
 */
export function seenAfterMerge(first: Linkable, second: Linkable) {
  const [gone, stays] = isMember(first) ? [second, first] : [first, second];
  const isOpen = tipoDeEntidad(stays) === 'person' && !isMember(stays);
  const sees = (isOpen && (stays.linked_email || gone.linked_email)) || null;
  const linked = [stays.linked_email, gone.linked_email];
  const guests = new Set([first, second].flatMap(({ invitados = [] }) => invitados));
  return {
    sees,
    loses: linked.find((email) => email && email !== sees) ?? null,
    guests: [...guests],
  };
}

export type RelationsCache = {
  relations?: { entity_name: string; entity_type: string }[];
  related_projects?: string[];
};
