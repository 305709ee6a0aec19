-- What somebody shared counts for as long as they may still share it. Whoever is taken out takes along those
-- whom they let in: otherwise a second account of theirs would stay.

create function share_counts(share shares) returns boolean language sql stable as $$
  -- From who shared it to who shared it with them, up to somebody who decides about it.
  with recursive sharer as (
    select share.shared_by as id
    union
    select above.shared_by
    from sharer join public.shares above
      on above.recurso = share.recurso and above.recurso_id = share.recurso_id and above.user_id = sharer.id
    where above.permission = 'edit' and (above.include_tree or not share.include_tree))
  select case when share.board_id is not null
    -- A board shows no more than its owner still sees.
    then exists (
      select from public.boards join public.workspace_members member
        on member.workspace_id = boards.workspace_id and member.user_id = owner_id
      where boards.id = share.board_id and owner_id in (select id from sharer))
    else exists (
      select from public.workspace_members member join sharer on sharer.id = member.user_id
      where role <> 'viewer' and workspace_id = coalesce(
        (select workspace_id from public.documents where id = share.document_id),
        (select workspace_id from public.meetings where id = share.meeting_id)))
    end
$$;

-- The people of atlases who said yes, where whoever invited them still writes in that workspace.
create view atlas_guests as
  select person.id as entity_id, linked_user_id as user_id, link_permission as permission, linked_by,
    link_workspace_id as lands_in
  from knowledge_entities person join workspace_members inviter
    on inviter.workspace_id = person.workspace_id and inviter.user_id = linked_by and role <> 'viewer'
  where link_status = 'accepted' and linked_user_id is not null and deleted_at is null;

create or replace view item_access as
  select recurso, recurso_id, document_id, meeting_id, shares.board_id, shares.user_id, 'directo' as via,
    null::uuid as team_id, case when owner.role = 'viewer' then 'view' else permission end as permission,
    include_tree, shared_by, shares.created_at as shared_at, null::uuid as lands_in
  from shares
  left join boards on boards.id = shares.board_id
  left join workspace_members owner
    on owner.workspace_id = boards.workspace_id and owner.user_id = boards.owner_id
  where shares.user_id is not null and share_counts(shares)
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
    permission, false, linked_by, null, lands_in
  from document_entities join atlas_guests using (entity_id);
