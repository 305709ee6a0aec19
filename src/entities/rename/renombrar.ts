import { type ChangedEntity, updateKnowledgeEntity } from '../../backend/calls/atlas';
import { traducir } from '../../i18n';
import { isUnconfirmed, type KnowledgeEntity, toldOfMerge } from '../../records/entity';
import { byFirstName } from '../../records/firstNames';
import { normalizarNombre } from '../../records/names';
import { avisar } from '../../ui/kit';

export interface RenameChoice {
  reescribir: boolean;
  /** The entity that becomes one with it, as the person was told. */
  seJuntaCon: KnowledgeEntity | null;
}

/** Gives an entity another name, and says what came of it. */
export async function renombrarEntidad(
  workspaceId: string,
  entity: KnowledgeEntity,
  name: string,
  { reescribir, seJuntaCon: other }: RenameChoice,
  token: string | null,
): Promise<ChangedEntity> {
  const told = other ? toldOfMerge(entity, other) : { account: null };
  const fields = { canonical_name: name, ...told, ...(reescribir ? {} : { reescribir }) };
  const { data } = await updateKnowledgeEntity(workspaceId, entity.id, fields, token);
  if (!data) throw new Error(traducir('No se pudo renombrar'));
  avisar(
    data.fundida_en
      ? traducir('Ese nombre ya existía: se juntaron las dos')
      : hecho(data.refactor?.texto?.notas ?? 0),
  );
  return data;
}

/** What else a new name changes, of which somebody has to know before. */
export interface RenameConsequences {
  /** Another entity that has the new name: the two become one. */
  seJuntaCon: KnowledgeEntity | null;
  /** One that goes by the new name besides its own, and won't any more. */
  leSaca: KnowledgeEntity | null;
  /** Tasks that only name them are somebody else's then, or nobody's. */
  pierdeTareas: boolean;
}

export function alRenombrar(
  entities: readonly KnowledgeEntity[],
  entity: KnowledgeEntity,
  name: string,
): RenameConsequences {
  const key = normalizarNombre(name);
  const others = entities.filter(({ id }) => String(id) !== String(entity.id));
  const known = others.filter((other) => !isUnconfirmed(other));
  const namesake =
    known.find(({ canonical_name }) => normalizarNombre(canonical_name) === key) ?? null;
  const called = others.find(({ aliases = [] }) =>
    aliases.some((alias) => normalizarNombre(alias) === key),
  );
  const after = namesake ? known : [...known, { ...entity, canonical_name: name }];
  const bearer = byFirstName(after).get(normalizarNombre(entity.canonical_name));
  return {
    seJuntaCon: namesake,
    leSaca: namesake ? null : (called ?? null),
    pierdeTareas: String(bearer?.id) !== String((namesake ?? entity).id),
  };
}

function hecho(notes: number): string {
  if (notes === 0) return traducir('Renombrado');
  return notes === 1
    ? traducir('Renombrado · 1 nota actualizada')
    : traducir('Renombrado · {{n}} notas actualizadas', { n: notes });
}
