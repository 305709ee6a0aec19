import { ties } from '../atlas/merge';
import type { Database } from '../database/database';
import { column, sql } from '../database/sql';
import type { Cargo } from './cargo';

/**
 * Ties what has moved to the atlas of its new workspace: to whoever has the same name there. The names
 * that a recap brings along and the atlas doesn't have are remembered with it, to be proposed.
 *
 * An account from outside that is such a person sees what is tied to them: the same name alone shows it nothing.
 */
export async function tieToAtlas(db: Database, cargo: Cargo, from: string, to: string) {
  const twins = sql`
    knowledge_entities mine join knowledge_entities twin
      on twin.name_key = mine.name_key and twin.type = mine.type
      and twin.workspace_id = ${to} and twin.deleted_at is null
      and (twin.linked_email is null or twin.linked_email = mine.linked_email or exists (
        select from workspace_members member join users on users.id = member.user_id
        where member.workspace_id = ${to} and email = twin.linked_email))
    where mine.workspace_id = ${from}`;
  await db.run(sql`
    insert into meeting_names (meeting_id, type, name, name_key)
    select meeting_id, type, canonical_name, name_key
    from meeting_entities join knowledge_entities on id = entity_id
    where meeting_id = any(${cargo.meetings}) and workspace_id = ${from} and deleted_at is null
    on conflict do nothing`);
  const rows: Record<string, number[]> = {
    ...cargo,
    action_items: await db.ids(
      sql`select id from action_items where meeting_id = any(${cargo.meetings})`,
    ),
  };
  for (const { links, id, items } of ties) {
    const own = sql`${column(links)}.${column(id)} = any(${rows[items] ?? []})`;
    // One that was moved there before may know its twin already.
    await db.run(sql`
      update ${column(links)} set entity_id = twin.id from ${twins} and mine.id = entity_id and ${own}
        and not exists (
          select from ${column(links)} known
          where known.${column(id)} = ${column(links)}.${column(id)} and known.entity_id = twin.id)`);
    await db.run(sql`
      delete from ${column(links)} using knowledge_entities entity
      where entity.id = entity_id and entity.workspace_id = ${from} and ${own}`);
  }
  await db.run(sql`
    update tasks set assignee_entity_id = (
      select twin.id from ${twins} and mine.id = assignee_entity_id)
    where id = any(${cargo.tasks}) and assignee_entity_id is not null`);
}

/** Nothing that has moved may point to what stayed, nor the other way round: others would read it there. */
export async function cutTies(db: Database, cargo: Cargo, to: string): Promise<void> {
  const { documents, meetings, tasks, definitions, web_clips: clips } = cargo;
  await db.run(sql`
    update tasks set source_meeting_id = null
    where source_meeting_id = any(${meetings}) and workspace_id <> ${to}`);
  // A proposal whose task is elsewhere waits for an answer again.
  const isApart = sql`task.workspace_id <> meetings.workspace_id and meetings.id = meeting_id`;
  const isMoved = sql`(meeting_id = any(${meetings}) or task.id = any(${tasks}))`;
  await db.run(sql`
    update action_items set task_id = null, accepted = false, made_task = false
    from tasks task, meetings where task.id = task_id and ${isApart} and ${isMoved}`);
  await db.run(sql`
    update action_items set duplicate_id = null
    from tasks task, meetings where task.id = duplicate_id and ${isApart} and ${isMoved}`);
  await db.run(sql`
    delete from recap_findings using tasks task, meetings
    where task.id = task_id and ${isApart} and ${isMoved}`);
  const isOtherDecision = sql`
    decision.workspace_id <> meetings.workspace_id and meetings.id = recap_findings.meeting_id
    and (recap_findings.meeting_id = any(${meetings}) or decision.id = any(${definitions}))`;
  await db.run(sql`
    delete from recap_findings using definitions decision, meetings
    where decision.id = definition_id and ${isOtherDecision}`);
  await db.run(sql`
    update recap_findings set changes_id = null, relation = null
    from definitions decision, meetings where decision.id = changes_id and ${isOtherDecision}`);

  await db.run(sql`
    delete from event_tasks using calendar_events event, tasks task
    where event.id = event_id and task.id = task_id and event.workspace_id <> task.workspace_id
      and task.id = any(${tasks})`);

  await db.run(sql`
    delete from meeting_documents using documents, meetings
    where documents.id = document_id and meetings.id = meeting_id
      and documents.workspace_id <> meetings.workspace_id
      and (document_id = any(${documents}) or meeting_id = any(${meetings}))`);
  // Pieces of the daily notes of the other workspace.
  await db.run(sql`delete from meeting_fragments where meeting_id = any(${meetings})`);

  await db.run(sql`
    update web_clips set clip_type_id = (
      select there.id from clip_types here join clip_types there using (name)
      where here.id = clip_type_id and there.workspace_id = ${to})
    where id = any(${clips})`);
  await db.run(sql`
    update web_clips set suggested_document_id = null from documents
    where documents.id = suggested_document_id and documents.workspace_id <> web_clips.workspace_id
      and (web_clips.id = any(${clips}) or suggested_document_id = any(${documents}))`);
  // Where people had put what they received into a folder that has left.
  await db.run(sql`
    update share_places set parent_document_id = null where parent_document_id = any(${documents})`);
}
