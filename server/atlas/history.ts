import type { OutsideProgram } from '../auth/apiTokens';
import type { Database } from '../database/database';
import { json, sql } from '../database/sql';

interface Named {
  id: number;
  canonical_name: string;
}

export interface Acting {
  workspaceId: string;
  /** Null for what the server does by itself. */
  userId: string | null;
  /** The program that does it in that person's name. */
  outside?: OutsideProgram | null;
}

interface Happened extends Acting {
  accion:
    | 'creada'
    | 'renombrada'
    | 'editada'
    | 'eliminada'
    | 'fusionada'
    | 'restaurada'
    | 'borrada'
    | 'wiki'
    | 'aporte'
    | 'aporte_retirado';
  detalle?: Record<string, unknown>;
  /** The article as it was written. */
  cuerpo?: string;
}

const originOf = ({ userId, outside }: Acting) =>
  outside ? 'mcp' : userId ? 'manual' : 'automatico';

/** Remembers what happened to entities. */
export async function noteHistory(
  db: Database,
  { accion, detalle = {}, cuerpo, ...acting }: Happened,
  ...entities: readonly Named[]
): Promise<void> {
  if (entities.length === 0) return;
  const { workspaceId, userId, outside } = acting;
  await db.run(sql`
    insert into atlas_history
      (workspace_id, user_id, accion, origen, cliente, detalle, cuerpo, entity_id, entity_name)
    select ${workspaceId}, ${userId}, ${accion}, ${originOf(acting)}, ${outside?.name ?? null}, ${json(detalle)},
      ${cuerpo ?? null}, *
    from unnest(
      ${entities.map(({ id }) => id)}::bigint[],
      ${entities.map(({ canonical_name }) => canonical_name)}::text[])`);
}

/** Decisions belong to the atlas, and to nobody in it alone. */
export async function noteDefinition(
  db: Database,
  acting: Acting,
  accion: 'definicion' | 'definicion_descartada',
  ...definitionIds: readonly number[]
): Promise<void> {
  await db.run(sql`
    insert into atlas_history (workspace_id, user_id, accion, origen, cliente, detalle)
    select ${acting.workspaceId}, ${acting.userId}, ${accion}, ${originOf(acting)},
      ${acting.outside?.name ?? null},
      jsonb_build_object(
        'titulo', title,
        'fuente', case when meeting_id is null then 'daily_note' else 'recap' end,
        'entidades', coalesce(names, '[]'))
    from definitions left join (
      select definition_id, jsonb_agg(canonical_name order by canonical_name) as names
      from definition_entities join knowledge_entities on knowledge_entities.id = entity_id
      where definition_id = any(${definitionIds}) and deleted_at is null
      group by definition_id) as about on definition_id = id
    where id = any(${definitionIds}) order by id`);
}
