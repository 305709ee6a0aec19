import type { Database } from '../../server/database/database';
import { type SqlText, sql } from '../../server/database/sql';
import type { TestPerson, TestServer } from '../../server/testing/server';

/** What a team of ten makes in a month. */
const A_MONTH = {
  entities: 60,
  documents: 167,
  recaps: 100,
  tasks: 500,
  events: 150,
  canvases: 8,
  clips: 30,
};

/** A workspace as a team of ten has it after so many months, in an empty database. */
export async function fillWorkspace(
  { services: { db } }: TestServer,
  owner: TestPerson,
  months: number,
): Promise<string> {
  const { body } = await owner.call('create-workspace', { name: 'Equipo', workspace_type: 'team' });
  const id: string = body.data.id;
  await db.run(sql`update workspaces set settings = '{"ws_type": "work"}' where id = ${id}`);
  await db.script(TEXTS);
  for (let month = 0; month < months; month++) await addMonth(db, { id, owner: owner.id, month });
  await db.script('drop table written');
  await db.script('vacuum analyze');
  return id;
}

/** Two hundred texts of four hundred words: to make one costs more than to keep the rows that hold it. */
const TEXTS = `
  create table written as
  select n, string_agg(word, ' ') as words from (
    select n, (array['el', 'la', 'de', 'que', 'con'])[1 + place % 5] || ' ' ||
      translate(left(md5((n * place % 4001)::text), 7), '0123456789', 'aeioulnrst') as word
    from generate_series(0, 199) n, generate_series(1, 200) place) pieces
  group by n`;
const text = sql`(select words from written where written.n = made.n % 200)`;

interface Month {
  id: string;
  owner: string;
  /** How many came before it. */
  month: number;
}

async function addMonth(db: Database, { id, owner, month }: Month): Promise<void> {
  const made = (count: number) =>
    sql`generate_series(${month * count + 1}::int, ${(month + 1) * count}::int) made (n)`;
  /** The moment of each, the newest first. */
  const when = (count: number): SqlText =>
    sql`(now() - made.n * interval '30 days' / ${count}::int)`;
  const known = (month + 1) * A_MONTH.entities;
  await db.run(sql`
    insert into knowledge_entities (workspace_id, canonical_name, name_key, type, confianza, created_by)
    select ${id}, name, lower(name), (array['person', 'organization', 'project', 'category'])[1 + n % 4],
      case when n % 3 = 0 then 'sombra' else 'confirmada' end, ${owner}
    from (select n, initcap(left(translate(md5(n::text), '0123456789', 'aeioulnrst'), 6)) || ' ' || n as name
      from ${made(A_MONTH.entities)}) named`);
  await db.run(sql`
    insert into entity_relations (workspace_id, from_entity_id, to_entity_id, relation_type)
    select ${id}, n, 1 + n * 7 % ${known}::int, 'team' from ${made(A_MONTH.entities)}
    where n <> 1 + n * 7 % ${known}::int on conflict do nothing`);
  await db.run(sql`
    insert into documents (workspace_id, name, parent_document_id, "order", content, created_by, created_at)
    select ${id}, 'Documento ' || n, case when n > 50 then 1 + n % 50 end, n,
      '<p>' || ${text} || '</p>', ${owner}, ${when(A_MONTH.documents)}
    from ${made(A_MONTH.documents)}`);
  await db.run(sql`
    insert into meetings (workspace_id, name, date, parent_document_id, summary, transcription, created_by)
    select ${id}, 'Reunión ' || n, ${when(A_MONTH.recaps)}, case when n % 3 = 0 then 1 + n % 50 end,
      left(${text}, 900),
      repeat(${text} || '. ', 5), ${owner}
    from ${made(A_MONTH.recaps)}`);
  await db.run(sql`
    insert into tasks (workspace_id, title, description, status, due_date, completed_at, created_by, created_at)
    select ${id}, left(${text}, 60), left(${text}, 300),
      case when n % 20 > 1 then 'completed' else 'pending' end, ${when(A_MONTH.tasks)}::date + 5,
      case when n % 20 > 1 then ${when(A_MONTH.tasks)} end, ${owner}, ${when(A_MONTH.tasks)}
    from ${made(A_MONTH.tasks)}`);
  await db.run(sql`
    insert into task_entities (task_id, entity_id)
    select distinct n, 1 + n * k * 13 % ${known}::int from ${made(A_MONTH.tasks)}, generate_series(1, 2) k`);
  await db.run(sql`
    insert into meeting_entities (meeting_id, entity_id)
    select distinct n, 1 + n * k * 17 % ${known}::int from ${made(A_MONTH.recaps)}, generate_series(1, 4) k`);
  await db.run(sql`
    insert into daily_notes (workspace_id, date, content, closed_at)
    select ${id}, now()::date - n + 1, '<p>' || ${text} || '</p>', case when n > 3 then now() end
    from ${made(30)}`);
  await db.run(sql`
    insert into calendar_events (workspace_id, title, start_date, end_date, start_time, end_time, all_day,
      time_zone, created_by)
    select ${id}, 'Evento ' || n, day, day, '10:00', '11:00', false, 'UTC', ${owner}
    from (select n, ${when(A_MONTH.events)}::date + 15 as day from ${made(A_MONTH.events)}) planned`);
  await db.run(sql`
    insert into canvases (workspace_id, name, created_by, created_at)
    select ${id}, 'Pizarra ' || n, ${owner}, ${when(A_MONTH.canvases)} from ${made(A_MONTH.canvases)}`);
  await db.run(sql`
    insert into web_clips (workspace_id, title, url, domain, excerpt, content_md, classified_at, created_by, created_at)
    select ${id}, 'Página ' || n, 'https://example.com/' || n, 'example.com', left(${text}, 200), ${text},
      now(), ${owner}, ${when(A_MONTH.clips)}
    from ${made(A_MONTH.clips)}`);
  await addPictures(db, { id, owner, month });
}

/** Every tenth document shows one. */
async function addPictures(db: Database, { id, owner, month }: Month): Promise<void> {
  const first = month * A_MONTH.documents;
  await db.run(sql`
    with pictures as (
      select id as document_id, ${owner} || '/' || gen_random_uuid() || '.png' as path
      from documents where id > ${first} and id % 10 = 0),
    stored as (
      insert into stored_objects (bucket, path, workspace_id, owner, mime_type, size)
      select 'editor-assets', path, ${id}, ${owner}, 'image/png', 1000 from pictures),
    files as (
      insert into document_files (workspace_id, document_id, file_name, file_path, file_url, mime_type, created_by)
      select ${id}, document_id, 'foto.png', path, '/storage/v1/object/editor-assets/' || path, 'image/png', ${owner}
      from pictures),
    named as (
      insert into named_files (item_type, item_id, path, is_shown)
      select 'document', document_id, path, true from pictures)
    update documents set content = content || '<img src="/storage/v1/object/editor-assets/' || path || '">'
    from pictures where document_id = documents.id`);
}
