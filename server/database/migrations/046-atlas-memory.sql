-- What the atlas remembers and counts.

-- An entity that is merged into another one goes for good: everything that pointed to it moves first.
alter table knowledge_entities drop column merged_into;

delete from task_entities where entity_id not in (select id from knowledge_entities);
alter table task_entities
  add foreign key (entity_id) references knowledge_entities on delete cascade;
delete from definition_entities where entity_id not in (select id from knowledge_entities);
alter table definition_entities
  add foreign key (entity_id) references knowledge_entities on delete cascade;
update tasks set assignee_entity_id = null
  where assignee_entity_id not in (select id from knowledge_entities);
alter table tasks
  add foreign key (assignee_entity_id) references knowledge_entities on delete set null;
create index on tasks (assignee_entity_id);

-- Where an invited account sees what it gets through the person that it was tied to, and who invited it.
alter table knowledge_entities add column link_workspace_id uuid references workspaces on delete set null;
alter table knowledge_entities add column linked_by uuid references users on delete set null;
create index on knowledge_entities (linked_email) where link_status = 'pending';

-- Who did what to which entity. The entity may be gone by now.
create table atlas_history (
  id bigint generated always as identity primary key,
  workspace_id uuid not null references workspaces on delete cascade,
  at timestamptz not null default now(),
  accion text not null,
  origen text not null check (origen in ('manual', 'mcp', 'automatico', 'desconocido')),
  -- The outside program that acted for the person.
  cliente text,
  user_id uuid references users on delete set null,
  entity_id bigint,
  entity_name text not null default '',
  detalle jsonb not null default '{}',
  -- The article as it was written.
  cuerpo text
);
create index on atlas_history (workspace_id, id desc);
create index on atlas_history (entity_id, id desc);

-- The article about an entity, with the entities that it names.
create table atlas_pages (
  entity_id bigint primary key references knowledge_entities on delete cascade,
  body_md text not null,
  summary text not null default '',
  citations jsonb not null default '[]',
  is_stale boolean not null default false,
  built_at timestamptz not null default now()
);
create table atlas_page_links (
  from_entity_id bigint not null references atlas_pages on delete cascade,
  to_entity_id bigint not null references knowledge_entities on delete cascade,
  primary key (from_entity_id, to_entity_id)
);
create index on atlas_page_links (to_entity_id);

-- Names that recaps mention and that somebody doesn't want in the atlas.
create table dismissed_entity_names (
  workspace_id uuid not null references workspaces on delete cascade,
  type text not null,
  name_key text not null,
  primary key (workspace_id, type, name_key)
);

-- Each thing in which an entity appears: what is counted when entities are weighed and compared.
create view entity_appearances as
  select workspace_id, entity_id, 'recap' as kind, id as item_id
    from meeting_entities join meetings on id = meeting_id where deleted_at is null
  union all
  select workspace_id, entity_id, 'documento', id
    from document_entities join documents on id = document_id where deleted_at is null
  union all
  select workspace_id, entity_id, 'canvas', id
    from canvas_entities join canvases on id = canvas_id where deleted_at is null
  union all
  select workspace_id, entity_id, 'clip', id
    from web_clip_entities join web_clips on id = clip_id where deleted_at is null
  union all
  select workspace_id, entity_id, 'tarea', id
    from task_entities join tasks on id = task_id where deleted_at is null
  union all
  select workspace_id, entity_id, 'decision', id
    from definition_entities join definitions on id = definition_id;
