-- Calendars. What a connected one holds is seen by nobody but the person who connected it.

create table calendar_accounts (
  id bigint generated always as identity primary key,
  workspace_id uuid not null references workspaces on delete cascade,
  user_id uuid not null references users on delete cascade,
  provider text not null check (provider in ('google', 'microsoft', 'apple', 'ical')),
  -- Who the person is there, or the address of the feed.
  external_id text not null,
  email text,
  display_name text not null default '',
  -- Anything but "active" says why the provider doesn't answer any more.
  status text not null default 'active',
  -- Tokens and passwords. Only this server can read them.
  sealed text,
  created_at timestamptz not null default now(),
  unique (workspace_id, user_id, provider, external_id)
);
create index on calendar_accounts (user_id);

create table calendar_collections (
  id bigint generated always as identity primary key,
  account_id bigint not null references calendar_accounts on delete cascade,
  external_id text not null,
  name text not null default '',
  color text,
  is_visible boolean not null default true,
  can_write boolean not null default true,
  -- How far its changes were read: a sync token or an ETag.
  read_mark text,
  unique (account_id, external_id)
);

create table calendar_events (
  id bigint generated always as identity primary key,
  workspace_id uuid not null references workspaces on delete cascade,
  -- Null: the workspace's own, which everybody in it sees.
  collection_id bigint references calendar_collections on delete cascade,
  external_id text,
  etag text,

  title text not null default '',
  description text,
  start_date date not null,
  -- The last day, included.
  end_date date not null,
  -- By the clocks of `time_zone`, such as "09:30".
  start_time text check (start_time ~ '^([01][0-9]|2[0-3]):[0-5][0-9]$'),
  end_time text check (end_time ~ '^([01][0-9]|2[0-3]):[0-5][0-9]$'),
  all_day boolean not null default false,
  -- Null for whole days, which are the same days everywhere.
  time_zone text,
  -- How it repeats, in days of its own zone.
  recurrence jsonb,
  -- The same as an outside calendar wrote it, as long as nobody changes it here.
  rule text,
  -- A repetition of another event that was moved outside, by the day that names it.
  series_id bigint references calendar_events on delete cascade,
  repetition date,

  -- Minutes before it begins. Null: as each person has it in their settings.
  alerts jsonb,
  attendees jsonb,
  organizer jsonb,
  conference jsonb,
  cancelled boolean not null default false,
  color text,

  created_by uuid references users on delete set null,
  created_at timestamptz not null default now(),
  updated_at timestamptz not null default now(),
  unique (collection_id, external_id),
  check (all_day = (start_time is null)),
  check (all_day = (time_zone is null))
);
create index on calendar_events (workspace_id, start_date);
create index on calendar_events (series_id);

create table event_entities (
  event_id bigint not null references calendar_events on delete cascade,
  entity_id bigint not null references knowledge_entities on delete cascade,
  primary key (event_id, entity_id)
);
create index on event_entities (entity_id);

-- What is done during an event: a task, or a line of a daily note that becomes one.
create table event_tasks (
  event_id bigint not null references calendar_events on delete cascade,
  task_id bigint references tasks on delete cascade,
  line_id bigint references note_lines on delete cascade,
  unique (event_id, task_id),
  unique (event_id, line_id),
  check ((task_id is null) <> (line_id is null))
);
create index on event_tasks (task_id);
create index on event_tasks (line_id);
