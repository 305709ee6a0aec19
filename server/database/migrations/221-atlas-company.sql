-- Entities of one name in two workspaces that aren't the same, says this person.
create table separated_namesakes (
  user_id uuid not null references users on delete cascade,
  entity_id bigint not null references knowledge_entities on delete cascade,
  other_id bigint not null references knowledge_entities on delete cascade,
  primary key (user_id, entity_id, other_id),
  check (entity_id < other_id)
);
create index on separated_namesakes (entity_id);
create index on separated_namesakes (other_id);

-- When it was last counted in whose company the entities of a workspace appear (`relations_cache`).
create table atlas_company (
  workspace_id uuid primary key references workspaces on delete cascade,
  counted_at timestamptz not null
);
