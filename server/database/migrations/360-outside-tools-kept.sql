-- What a tool refuses, archives or answers late no longer costs anybody a task or a setting.

alter table tool_sites
  -- The tool takes no more requests before then.
  add column paused_until timestamptz;

alter table tool_places
  -- Archived, deleted or out of the account's sight: it keeps its settings until it is back.
  add column is_gone boolean not null default false,
  -- Since when it takes part.
  add column enabled_at timestamptz,
  -- How far a reading came that hasn't reached its end yet.
  add column reading_at timestamptz,
  -- When a reading that reached its end began.
  add column read_at timestamptz,
  -- When all its open tasks were last compared with those here.
  add column compared_at timestamptz;
update tool_places set enabled_at = now() where sync_enabled;

alter table tool_tasks
  -- The list or project in which it was when both sides last agreed, by the tool's own id.
  add column home text,
  -- As the tool had it when it was last brought: what hasn't changed since needn't be looked at.
  add column read_as timestamptz,
  -- Deleted there, as far as anybody knows. It may come back.
  add column is_gone boolean not null default false,
  -- What the tool was asked to create, and by whom, until it is known whether it did.
  add column asked jsonb;
update tool_tasks set home = tool_places.external_id from tool_places where tool_places.id = place_id;
delete from tool_tasks where external_id is null and failure is null;

create or replace view outside_ties as
  select task_id, tool_sites.tool, tool_places.entity_id, sync_direction = 'in' as only_read,
    tool_grants.failure is not null as is_down, denied, epic_id
  from tool_tasks
  join tool_places on tool_places.id = place_id
  join tool_sites on tool_sites.id = site_id
  join tool_grants on tool_grants.id = grant_id
  where tool_tasks.external_id is not null and not is_apart and sync_enabled
    and not tool_places.is_gone;
