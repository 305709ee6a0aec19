import type { CarpetaDeEntidad, ConceptoAsociable, FolderItem } from '../../src/records/atlas';
import { normalizarNombre } from '../../src/records/names';
import type { Database } from '../database/database';
import { column, join, sql } from '../database/sql';
import { subtreeOf } from '../documents/tree';
import { nameHolds } from '../nameSearch';
import type { EntityRow } from './entities';
import { filings, isThere } from './filing';

/**
 * What is filed under an entity. A project also has what lies in the top documents of its names, the folders
 * that people keep for it.
 */
export async function folderOf(
  db: Database,
  workspaceId: string,
  entity: EntityRow,
): Promise<CarpetaDeEntidad> {
  const inside = entity.type === 'project' ? await namedFolders(db, workspaceId, entity) : [];
  const filed = (kind: ConceptoAsociable) => itemsOf(db, kind, workspaceId, entity.id, inside);
  return {
    docs: await filed('documento'),
    recaps: await filed('recap'),
    canvas: await filed('canvas'),
    archivos: await filed('archivo'),
    artefactos: await filed('artefacto'),
    clips: await filed('clip'),
    subproyectos: await db.many(sql`
      select knowledge_entities.id, canonical_name as nombre,
        (select count(*) from meeting_entities join meetings on meetings.id = meeting_id
          where entity_id = knowledge_entities.id and meetings.deleted_at is null) as recaps
      from knowledge_entities join entity_relations on from_entity_id = knowledge_entities.id
      where to_entity_id = ${entity.id} and type = 'project' and ${entity.type} = 'project'
        and deleted_at is null
      order by name_key`),
  };
}

async function namedFolders(
  db: Database,
  workspaceId: string,
  { canonical_name, aliases }: EntityRow,
): Promise<number[]> {
  const names = [canonical_name, ...aliases];
  const holding = names.map((name) => nameHolds(sql`name`, name));
  const tops = await db.many<{ id: number; name: string }>(sql`
    select id, name from documents
    where workspace_id = ${workspaceId} and parent_document_id is null and deleted_at is null
      and (${join(holding, ' or ')})
    order by id`);
  const folders = names.flatMap((name) => {
    const key = normalizarNombre(name);
    return tops.find((top) => normalizarNombre(top.name) === key)?.id ?? [];
  });
  return subtreeOf(db, ...folders);
}

function itemsOf(
  db: Database,
  kind: ConceptoAsociable,
  workspaceId: string,
  entityId: number,
  inside: readonly number[],
): Promise<FolderItem[]> {
  const { items, links, id, name, date } = filings[kind];
  const isDocument = kind === 'documento';
  const hasOwnColumn = kind === 'archivo' || kind === 'artefacto';
  const folderId = hasOwnColumn ? sql`item.document_id` : sql`item.parent_document_id`;
  const filed = sql`select ${column(id)} from ${column(links)} where entity_id = ${entityId}`;
  return db.many<FolderItem>(sql`
    select item.id, ${name} as nombre, ${date} as fecha, folder.name as en,
      item.id in (${filed}) as etiquetado
      ${isDocument ? sql`, folder.id is null as raiz` : sql``}
      ${kind === 'artefacto' ? sql`, item.tipo` : sql``}
    from ${column(items)} item
    left join documents folder on folder.id = ${folderId} and folder.deleted_at is null
    where item.workspace_id = ${workspaceId} and ${isThere(kind)}
      and (item.id in (${filed})
        or folder.id = any(${inside}) ${isDocument ? sql`or item.id = any(${inside})` : sql``})
    order by fecha desc limit 500`);
}
