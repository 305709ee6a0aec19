-- Watchlists: projects, people, organizations and tags that somebody follows as one thing.

create table watchlists (
  id bigint generated always as identity primary key,
  workspace_id uuid not null references workspaces on delete cascade,
  name text not null check (name <> ''),
  objective text not null default '',
  created_by uuid references users on delete set null,
  created_at timestamptz not null default now()
);
create index on watchlists (workspace_id);

create table watchlist_entities (
  watchlist_id bigint not null references watchlists on delete cascade,
  entity_id bigint not null references knowledge_entities on delete cascade,
  primary key (watchlist_id, entity_id)
);
create index on watchlist_entities (entity_id);
