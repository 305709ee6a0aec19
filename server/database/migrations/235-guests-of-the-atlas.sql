-- Since when a document reaches somebody who is a person of the atlas. Guests see nothing that a text no longer had
-- when they came. Nobody knows that of earlier ones: for them it counts from now on.
alter table knowledge_entities add column linked_at timestamptz;
update knowledge_entities set linked_at = now() where link_status = 'accepted';
alter table document_entities add column filed_at timestamptz not null default now();

create or replace view atlas_guests as
  select person.id as entity_id, linked_user_id as user_id, link_permission as permission, linked_by,
    link_workspace_id as lands_in, linked_at
  from knowledge_entities person join workspace_members inviter
    on inviter.workspace_id = person.workspace_id and inviter.user_id = linked_by and role <> 'viewer'
  where link_status = 'accepted' and linked_user_id is not null and deleted_at is null;

create or replace view item_access as
  select recurso, recurso_id, shares.document_id, shares.meeting_id, shares.board_id, shares.user_id,
    'directo' as via, null::uuid as team_id,
    case when owner.role = 'viewer' then 'view' else permission end as permission,
    include_tree, shared_by, shares.created_at as shared_at, null::uuid as lands_in
  from shares
  left join documents on documents.id = document_id
  left join meetings on meetings.id = meeting_id
  left join boards on boards.id = shares.board_id
  left join workspace_members owner
    on owner.workspace_id = boards.workspace_id and owner.user_id = boards.owner_id
  left join workspace_members sharer
    on sharer.workspace_id = coalesce(documents.workspace_id, meetings.workspace_id)
    and sharer.user_id = shared_by and sharer.role <> 'viewer'
  where shares.user_id is not null
    and (sharer.user_id is not null or owner.user_id = shared_by or share_counts(shares))
  union all
  select recurso, recurso_id, document_id, meeting_id, board_id, member.user_id, 'team', shares.team_id,
    case when 'view' in (shares.permission, member.permission) then 'view' else 'edit' end,
    include_tree, shared_by, greatest(shares.created_at, member.created_at), null
  from shares join team_members member on member.team_id = shares.team_id
  -- Whoever decides who is in the team must still have a say where the thing is.
  where exists (
    select from teams join workspace_members on workspace_members.user_id = owner_id and role <> 'viewer'
    where teams.id = shares.team_id and workspace_id = coalesce(
      (select workspace_id from documents where id = document_id),
      (select workspace_id from meetings where id = meeting_id),
      (select workspace_id from boards where id = board_id)))
  union all
  select 'document', document_id::text, document_id, null, null, user_id, 'atlas', null,
    permission, false, linked_by, greatest(linked_at, filed_at), lands_in
  from document_entities join atlas_guests using (entity_id);
