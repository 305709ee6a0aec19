-- ClickUp and Jira: who allowed what there, and how tasks here and there belong together.

-- What somebody allowed this server to do in their name.
create table tool_grants (
  id bigint generated always as identity primary key,
  tool text not null check (tool in ('clickup', 'jira')),
  user_id uuid not null references users on delete cascade,
  -- Null: their own account, with which they change what others share with them.
  workspace_id uuid references workspaces on delete cascade,
  -- Who they are there.
  account_id text not null,
  account_name text not null default '',
  -- The tokens. Only this server can read them.
  sealed text not null,
  -- Why the tool doesn't take them any more.
  failure text,
  created_at timestamptz not null default now()
);
create unique index on tool_grants (workspace_id, tool, account_id) where workspace_id is not null;
create unique index on tool_grants (user_id, tool) where workspace_id is null;

-- ClickUp workspaces and Jira sites.
create table tool_sites (
  id bigint generated always as identity primary key,
  workspace_id uuid not null references workspaces on delete cascade,
  grant_id bigint not null references tool_grants on delete cascade,
  tool text not null check (tool in ('clickup', 'jira')),
  external_id text not null,
  name text not null,
  url text,
  -- When its lists or projects were read.
  listed_at timestamptz,
  matched_at timestamptz,
  -- Until then whoever matches its tasks does so alone.
  busy_until timestamptz,
  created_at timestamptz not null default now(),
  unique (workspace_id, tool, external_id)
);
create index on tool_sites (grant_id);

-- ClickUp lists and Jira projects.
create table tool_places (
  id bigint generated always as identity primary key,
  site_id bigint not null references tool_sites on delete cascade,
  external_id text not null,
  name text not null,
  space_name text,
  folder_name text,
  key text,
  category text,
  statuses jsonb not null default '[]',
  status_map jsonb not null default '{}',
  -- What a new issue there needs.
  issue_type text,
  required text[] not null default '{}',

  sync_enabled boolean not null default false,
  sync_direction text not null default 'both' check (sync_direction in ('both', 'in')),
  scope text not null default 'all' check (scope in ('all', 'mine')),
  -- Since then it takes the new tasks for which nobody chose another place.
  default_since timestamptz,
  -- The project of the atlas that stands for it.
  entity_id bigint references knowledge_entities on delete set null,
  -- Changes up to then have been brought here.
  read_until timestamptz,
  unique (site_id, external_id)
);
create index on tool_places (entity_id);

-- A task and its counterpart. It outlives both, so that what was deleted here doesn't come back.
create table tool_tasks (
  id bigint generated always as identity primary key,
  workspace_id uuid not null references workspaces on delete cascade,
  tool text not null check (tool in ('clickup', 'jira')),
  -- Null while it couldn't be created there.
  external_id text,
  task_id bigint references tasks on delete set null,
  -- Null: its list or project isn't connected any more.
  place_id bigint references tool_places on delete set null,
  -- Somebody wanted the task to be here alone from then on.
  is_apart boolean not null default false,
  -- What both sides last agreed on.
  seen jsonb not null default '{}',
  matched_at timestamptz not null default now(),
  failure text,
  -- Whose own accounts the tool didn't let change it.
  denied uuid[] not null default '{}',
  unique (workspace_id, tool, external_id)
);
create index on tool_tasks (place_id);
-- A task lives in one place at most.
create unique index on tool_tasks (task_id) where place_id is not null and not is_apart;

-- What a task's tool says about changing it here.
create view outside_ties as
  select task_id, tool_sites.tool, tool_places.entity_id, sync_direction = 'in' as only_read,
    tool_grants.failure is not null as is_down, denied
  from tool_tasks
  join tool_places on tool_places.id = place_id
  join tool_sites on tool_sites.id = site_id
  join tool_grants on tool_grants.id = grant_id
  where tool_tasks.external_id is not null and not is_apart and sync_enabled;
