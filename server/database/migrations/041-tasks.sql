-- Tasks, decisions, and boards that show tasks to people from outside.

-- The atlas entities named in the lists of a record of relations: {"people": [{"id": 7, "name": "Ana"}], …}.
create function related_entity_ids(related jsonb) returns bigint[]
language sql immutable as $$
  select coalesce(array_agg(distinct (entity ->> 'id')::bigint), '{}')
  from jsonb_each(related) as lists(name, items),
    jsonb_array_elements(case jsonb_typeof(items) when 'array' then items else '[]' end) as entity
  where name in ('people', 'organizations', 'clients', 'projects', 'entities', 'tags')
    and entity ->> 'id' ~ '^\d{1,15}$'
$$;

create table tasks (
  id bigint generated always as identity primary key,
  workspace_id uuid not null references workspaces on delete cascade,
  title text not null,
  description text,
  status text not null default 'pending'
    check (status in ('pending', 'wip', 'completed', 'cancelled')),
  -- Set aside: still open, but out of every list.
  backlog boolean not null default false,
  -- True or false overrule the due date; null follows it.
  urgent boolean,
  wip_since timestamptz,
  -- When it was completed or cancelled.
  completed_at timestamptz,
  due_date date,
  start_date date,
  end_date date,
  -- An hour of the due day, such as "09:30".
  remind_time text,

  assignee_entity_id bigint,
  owner text check (owner in ('yo', 'otro')),
  plan_bucket text check (plan_bucket in ('critico', 'medio', 'operativa')),
  plan_snooze_until date,
  related_entities jsonb not null default '{}',
  entity_ids bigint[] not null generated always as (related_entity_ids(related_entities)) stored,
  -- How clear it is what there is to do: 0, 1 or 2.
  action_clarity smallint,

  source_type text not null default 'manual',
  source_meeting_id bigint references meetings on delete set null,
  -- The day of the note that it was written in.
  source_date date,
  -- Written down as already done.
  milestone boolean not null default false,
  closure_id bigint references day_closures on delete cascade,

  created_by uuid references users on delete set null,
  created_at timestamptz not null default now(),
  updated_at timestamptz not null default now(),
  deleted_at timestamptz
);
create index on tasks (workspace_id, due_date) where deleted_at is null and status in ('pending', 'wip');
create index on tasks (workspace_id, completed_at desc) where completed_at is not null;
create index on tasks using gin (entity_ids);
create index on tasks (closure_id);

create table definitions (
  id bigint generated always as identity primary key,
  workspace_id uuid not null references workspaces on delete cascade,
  title text not null,
  date date not null,
  related_entities jsonb not null default '{}',
  entity_ids bigint[] not null generated always as (related_entity_ids(related_entities)) stored,
  closure_id bigint references day_closures on delete cascade,
  created_at timestamptz not null default now(),
  updated_at timestamptz not null default now()
);
create index on definitions (workspace_id, date desc);
create index on definitions using gin (entity_ids);
create index on definitions (closure_id);

-- The server's copy of a board that its owner shares. The owner's own list keeps it under `pref_id`.
create table boards (
  id uuid primary key default gen_random_uuid(),
  workspace_id uuid not null references workspaces on delete cascade,
  owner_id uuid not null references users on delete cascade,
  pref_id text not null,
  name text not null default '',
  definition jsonb not null default '{}',
  created_at timestamptz not null default now(),
  updated_at timestamptz not null default now(),
  unique (workspace_id, owner_id, pref_id)
);

create table board_collaborators (
  board_id uuid not null references boards on delete cascade,
  user_id uuid not null references users on delete cascade,
  permission text not null check (permission in ('view', 'edit')),
  -- Where the person placed it; null until then.
  workspace_id uuid references workspaces on delete set null,
  invited_by uuid references users on delete set null,
  created_at timestamptz not null default now(),
  primary key (board_id, user_id)
);
create index on board_collaborators (user_id);

create table task_comments (
  id bigint generated always as identity primary key,
  task_id bigint not null references tasks on delete cascade,
  user_id uuid references users on delete set null,
  cuerpo text not null,
  created_at timestamptz not null default now()
);
create index on task_comments (task_id, created_at);
