-- The note of each day of a workspace, and what closing a day makes of it.

create table daily_notes (
  id bigint generated always as identity primary key,
  workspace_id uuid not null references workspaces on delete cascade,
  date date not null,
  -- A JSON array of blocks when it begins with "[", else HTML.
  content text not null default '',
  content_hash text not null generated always as (md5(content)) stored,
  analysis_summary jsonb,
  intelligence_index jsonb,
  -- Keys of what the person hid on that day.
  ocultos jsonb not null default '[]',
  closed_at timestamptz,
  closure_id bigint,
  ignored_at timestamptz,
  auto_close_attempts integer not null default 0,
  auto_close_attempted_at timestamptz,
  created_at timestamptz not null default now(),
  -- When its text last changed.
  updated_at timestamptz not null default now(),
  unique (workspace_id, date)
);

-- Reopening a day deletes its closure, and with it everything that the closing created.
create table day_closures (
  id bigint generated always as identity primary key,
  workspace_id uuid not null references workspaces on delete cascade,
  daily_note_id bigint not null unique references daily_notes on delete cascade,
  -- The items as they were saved: the note's lines are found again by these words.
  content jsonb not null,
  created_by uuid references users on delete set null,
  created_at timestamptz not null default now()
);
alter table daily_notes add foreign key (closure_id) references day_closures on delete set null;
