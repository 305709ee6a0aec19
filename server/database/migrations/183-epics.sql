-- The project of the atlas that stands for the epic of a task.
alter table tool_tasks add column epic_id bigint references knowledge_entities on delete set null;
create index on tool_tasks (epic_id);

create or replace view outside_ties as
  select task_id, tool_sites.tool, tool_places.entity_id, sync_direction = 'in' as only_read,
    tool_grants.failure is not null as is_down, denied, epic_id
  from tool_tasks
  join tool_places on tool_places.id = place_id
  join tool_sites on tool_sites.id = site_id
  join tool_grants on tool_grants.id = grant_id
  where tool_tasks.external_id is not null and not is_apart and sync_enabled;
