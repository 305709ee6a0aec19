import { type ChangedEntity, updateKnowledgeEntity } from '../../backend/calls/atlas';
import { traducir } from '../../i18n';
import { isUnconfirmed, type KnowledgeEntity, toldOfMerge } from '../../records/entity';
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

/** The entity that would become one with this one under its new name. */
export const seJuntaCon = (
  entities: readonly KnowledgeEntity[],
  { id }: Pick<KnowledgeEntity, 'id'>,
  name: string,
): KnowledgeEntity | null =>
  entities.find(
    (other) =>
      String(other.id) !== String(id) &&
      !isUnconfirmed(other) &&
      normalizarNombre(other.canonical_name) === normalizarNombre(name),
  ) ?? null;

function hecho(notes: number): string {
  if (notes === 0) return traducir('Renombrado');
  return notes === 1
    ? traducir('Renombrado · 1 nota actualizada')
    : traducir('Renombrado · {{n}} notas actualizadas', { n: notes });
}
