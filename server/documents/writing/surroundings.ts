import type { Meeting } from '../../../src/records/meeting';
import { requireAnswerable } from '../../answers';
import type { Database } from '../../database/database';
import { sql } from '../../database/sql';
import { allows, can, type Right } from '../../rights';
import type { Services } from '../../services';
import { canOpen } from '../../sharing/rights';
import { fileOf } from '../../storage/objects';
import { readForeignFiles } from './foreignFiles';

export interface ChildDocument {
  id: number;
  name: string;
  /** 1 lies right inside. */
  depth: number;
  content: string;
}

export interface FiledRecap extends Pick<Meeting, 'id' | 'name' | 'date' | 'notes' | 'summary'> {
  /** Its proposals that nobody discarded or has done. */
  actions: string[];
}

/** What lies inside a document, at every level. */
export interface Surroundings {
  documents: ChildDocument[];
  recaps: FiledRecap[];
  canvases: { id: number; name: string; text: string }[];
  files: { name: string; text: string }[];
  pictures: StoredPicture[];
}

export interface StoredPicture {
  name: string;
  /** Where it stands on the disk. */
  path: string;
  type: string;
}

export interface Included {
  docs: boolean;
  recaps: boolean;
  canvases: boolean;
  files: boolean;
}

const MOST_FILES = 20;

/** As much of it as the person may read: a document may be shared without what lies inside. */
export async function surroundingsOf(
  services: Services,
  userId: string,
  { id, workspaceId }: { id: number; workspaceId: string },
  included: Included,
): Promise<Surroundings> {
  const { db } = services;
  const tree = sql`
    with recursive tree as (
      select documents.id, 0 as depth, array[]::float8[] as place from documents where id = ${id}
      union all
      select documents.id, depth + 1, place || array[documents."order", documents.id::float8]
      from documents join tree on tree.id = parent_document_id
      where deleted_at is null and depth < 20)`;
  const inTree = sql`from tree join documents using (id) order by place limit 500`;
  await requireAnswerable(db, sql`${tree} select octet_length(content) as size ${inTree}`);
  const inside = await db.many<ChildDocument>(sql`
    ${tree} select documents.id, name, content, depth ${inTree}`);
  const isMember = await allows(can('read', workspaceId), { db, userId });
  const readable = async <Item extends { id: number }>(
    items: readonly Item[],
    right: (id: number) => Right,
  ) => {
    if (isMember) return items;
    const open = await Promise.all(items.map((item) => allows(right(item.id), { db, userId })));
    return items.filter((_, index) => open[index]);
  };
  const documents = await readable(inside, (item) => canOpen('read', 'documents', item));
  const folders = documents.map((document) => document.id);
  const recaps = included.recaps ? await recapsIn(db, folders) : [];
  return {
    documents: included.docs ? documents.filter(({ depth }) => depth > 0) : [],
    recaps: [...(await readable(recaps, (item) => canOpen('read', 'meetings', item)))],
    canvases: [
      ...(await readable(included.canvases ? await canvasesIn(db, folders) : [], (item) =>
        canOpen('read', 'canvases', item),
      )),
    ],
    ...(included.files ? await filesIn(services, folders) : { files: [], pictures: [] }),
  };
}

async function recapsIn(db: Database, folders: readonly number[]): Promise<FiledRecap[]> {
  const inFolders = sql`
    from meetings
    where parent_document_id = any(${folders}::bigint[]) and deleted_at is null
    order by date limit 200`;
  await requireAnswerable(
    db,
    sql`select octet_length(notes) + octet_length(summary) as size ${inFolders}`,
  );
  return db.many<FiledRecap>(sql`
    select id, name, date::date as date, notes, summary,
      array(
        select item.title from action_items item left join tasks on tasks.id = item.task_id
        where item.meeting_id = meetings.id and not discarded
          and (not accepted or status in ('pending', 'wip'))
        order by item.id) as actions
    ${inFolders}`);
}

/** What is written in drawings. */
const canvasesIn = (db: Database, folders: readonly number[]) =>
  db.many<Surroundings['canvases'][number]>(sql`
    select id, name, coalesce((
      select string_agg(element ->> 'text', E'\n')
      from json_array_elements(case json_typeof(content -> 'elements')
        when 'array' then content -> 'elements' else '[]' end) as element
      where element ->> 'isDeleted' is distinct from 'true'), '') as text
    from canvases
    where parent_document_id = any(${folders}::bigint[]) and deleted_at is null
    order by "order", id limit 100`);

async function filesIn(
  services: Services,
  folders: readonly number[],
): Promise<Pick<Surroundings, 'files' | 'pictures'>> {
  const stored = await services.db.many<{ name: string; file_path: string; type: string }>(sql`
    select file_name as name, file_path, mime_type as type from document_files
    where document_id = any(${folders}::bigint[]) order by id desc limit ${MOST_FILES}`);
  const placed = stored.map(({ file_path, ...file }) => {
    return { ...file, path: fileOf(services, 'editor-assets', file_path) };
  });
  const pictures = placed.filter(({ type }) => /^image\/(?:png|jpeg|webp|gif)$/.test(type));
  const texts = await readForeignFiles(placed);
  const files = placed.flatMap(({ name }, index) => {
    const text = texts[index];
    return text?.trim() ? [{ name, text }] : [];
  });
  return { files, pictures };
}
