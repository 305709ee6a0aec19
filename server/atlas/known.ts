import type { EntityTypeKey } from '../../src/records/entity';
import { byFirstName } from '../../src/records/firstNames';
import {
  byAnyName,
  type KnownNames,
  knownNamesOf,
  type NamedInText,
  nameFinder,
} from '../../src/records/lines/names';
import { normalizarNombre } from '../../src/records/names';
import type { Database } from '../database/database';
import { sql } from '../database/sql';

export interface KnownEntity {
  id: number;
  canonical_name: string;
  aliases: string[];
  type: EntityTypeKey;
  confianza?: 'sombra' | 'confirmada';
}

/** Everybody and everything of an atlas by any of its names, to be found in texts. */
export interface KnownAtlas {
  /** From which `atlasOf` makes the same, where texts are read in another process. */
  entities: readonly KnownEntity[];
  names: KnownNames;
  /** Whom a found name stands for. */
  of(name: string): KnownEntity | undefined;
  /** The same of a person, who may be called by first names that nobody else has. */
  personCalled(name: string): KnownEntity | undefined;
}

/** What nobody has confirmed doesn't count, unless asked for: it was only inferred from such texts. */
export async function knownAtlas(
  db: Database,
  workspaceId: string,
  { unconfirmed = false } = {},
): Promise<KnownAtlas> {
  const entities = await db.many<KnownEntity>(sql`
    select id, canonical_name, aliases, type, confianza from knowledge_entities
    where workspace_id = ${workspaceId} and deleted_at is null
      and (confianza = 'confirmada' or ${unconfirmed})
    order by id`);
  return atlasOf(entities);
}

export function atlasOf(entities: readonly KnownEntity[]): KnownAtlas {
  const of = byAnyName(entities);
  let called: ReadonlyMap<string, KnownEntity> | undefined;
  return {
    entities,
    names: knownNamesOf(entities),
    of,
    personCalled(name) {
      called ??= byFirstName(entities);
      return of(name) ?? called.get(normalizarNombre(name));
    },
  };
}

/**
 * Finds whom and what of the atlas texts speak of, each once. "Portal" may be a project and "portal" is any, except
 * `inAnyCase`: in quick notes nobody cares for capitals.
 */
export function entityFinder(
  atlas: KnownAtlas,
  { inAnyCase = false } = {},
): (...texts: string[]) => KnownEntity[] {
  const find = nameFinder(atlas.names);
  const isMeant = ({ kind, name, at }: NamedInText, text: string) =>
    inAnyCase || kind === 'labels' || name.includes(' ') || /\p{Lu}|\p{N}/u.test(text.charAt(at));
  return (...texts) => {
    const found = texts.flatMap((text) =>
      find(text)
        .filter((name) => isMeant(name, text))
        .flatMap(({ name }) => atlas.of(name) ?? []),
    );
    return [...new Map(found.map((entity) => [entity.id, entity])).values()];
  };
}
