import type { EntityTypeKey } from '../../src/records/entity';
import type { KnownNames } from '../../src/records/lines/names';
import { normalizarNombre } from '../../src/records/names';
import type { Database } from '../database/database';
import { sql } from '../database/sql';

export interface KnownEntity {
  id: number;
  canonical_name: string;
  aliases: string[];
  type: EntityTypeKey;
}

/** Everybody and everything of an atlas by any of its names, to be found in texts. */
export interface KnownAtlas {
  names: KnownNames;
  /** Whom a found name stands for. */
  of(name: string): KnownEntity | undefined;
}

const LIST_OF = {
  person: 'people',
  organization: 'orgs',
  project: 'projects',
  category: 'labels',
  entity: 'labels',
} as const satisfies Record<EntityTypeKey, keyof KnownNames>;

/** What nobody has confirmed doesn't count: it was only inferred from such texts. */
export async function knownAtlas(db: Database, workspaceId: string): Promise<KnownAtlas> {
  const entities = await db.many<KnownEntity>(sql`
    select id, canonical_name, aliases, type from knowledge_entities
    where workspace_id = ${workspaceId} and deleted_at is null and confianza = 'confirmada'
    order by id`);
  const names: Required<KnownNames> = { people: [], orgs: [], projects: [], labels: [] };
  const byName = new Map<string, KnownEntity>();
  for (const entity of entities) {
    for (const alias of entity.aliases) byName.set(normalizarNombre(alias), entity);
    names[LIST_OF[entity.type]].push(entity.canonical_name, ...entity.aliases);
  }
  for (const entity of entities) byName.set(normalizarNombre(entity.canonical_name), entity);
  return { names, of: (name) => byName.get(normalizarNombre(name)) };
}
