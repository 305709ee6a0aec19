-- The atlas: the people, organizations, projects, topics and tags that a workspace deals with.

create table knowledge_entities (
  id bigint generated always as identity primary key,
  workspace_id uuid not null references workspaces on delete cascade,
  canonical_name text not null check (canonical_name <> ''),
  aliases text[] not null default '{}',
  -- What all spellings of a name have in common (`normalizarNombre`), written with the names.
  name_key text not null check (name_key <> ''),
  alias_keys text[] not null default '{}',
  type text not null check (type in ('person', 'organization', 'project', 'category', 'entity')),

  -- 'sombra': nobody has confirmed it, it was inferred from loose mentions.
  confianza text not null default 'confirmada' check (confianza in ('sombra', 'confirmada')),
  probable boolean not null default false,
  evidencia integer not null default 0,

  -- What people wrote about it, and what was written by itself.
  context text,
  description text,
  relations_cache jsonb,
  is_favorite boolean not null default false,
  external_source text check (external_source in ('clickup', 'jira')),

  -- The member whom this person is.
  self_of uuid references users on delete set null,
  -- The account that this person was invited to be tied to.
  linked_email text,
  linked_user_id uuid references users on delete set null,
  link_status text check (link_status in ('pending', 'accepted')),
  link_permission text check (link_permission in ('view', 'edit')),

  created_by uuid references users on delete set null,
  created_at timestamptz not null default now(),
  updated_at timestamptz not null default now(),
  deleted_at timestamptz,
  deleted_by uuid references users on delete set null,
  merged_into bigint references knowledge_entities on delete set null
);
-- A name means one thing in a workspace, whoever writes it first.
create unique index on knowledge_entities (workspace_id, name_key) where deleted_at is null;
create unique index on knowledge_entities (workspace_id, self_of) where deleted_at is null;
create index on knowledge_entities (workspace_id) where deleted_at is not null;
create index on knowledge_entities (linked_user_id);

-- Relations that people saved. In a hierarchy the first is part of the second.
create table entity_relations (
  id bigint generated always as identity primary key,
  workspace_id uuid not null references workspaces on delete cascade,
  from_entity_id bigint not null references knowledge_entities on delete cascade,
  to_entity_id bigint not null references knowledge_entities on delete cascade,
  relation_type text not null default 'hierarchy' check (relation_type in
    ('hierarchy', 'client', 'partner', 'team', 'subarea', 'area', 'org', 'holding')),
  created_at timestamptz not null default now(),
  unique (from_entity_id, to_entity_id),
  check (from_entity_id <> to_entity_id)
);
create index on entity_relations (workspace_id);
create index on entity_relations (to_entity_id);

-- What is filed under an entity. Recaps, clips and voices had their place before the atlas did.
create table document_entities (
  document_id bigint not null references documents on delete cascade,
  entity_id bigint not null references knowledge_entities on delete cascade,
  primary key (document_id, entity_id)
);
create index on document_entities (entity_id);

create table canvas_entities (
  canvas_id bigint not null references canvases on delete cascade,
  entity_id bigint not null references knowledge_entities on delete cascade,
  primary key (canvas_id, entity_id)
);
create index on canvas_entities (entity_id);

create table file_entities (
  file_id bigint not null references document_files on delete cascade,
  entity_id bigint not null references knowledge_entities on delete cascade,
  primary key (file_id, entity_id)
);
create index on file_entities (entity_id);

delete from meeting_entities where entity_id not in (select id from knowledge_entities);
alter table meeting_entities
  add foreign key (entity_id) references knowledge_entities on delete cascade;
delete from web_clip_entities where entity_id not in (select id from knowledge_entities);
alter table web_clip_entities
  add foreign key (entity_id) references knowledge_entities on delete cascade;
delete from voiceprints where knowledge_entity_id not in (select id from knowledge_entities);
alter table voiceprints
  add foreign key (knowledge_entity_id) references knowledge_entities on delete cascade;
