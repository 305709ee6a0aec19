-- Lines of daily notes that read like tasks. Until their day is closed they are shown as provisional tasks.
create table note_lines (
  id bigint generated always as identity primary key,
  workspace_id uuid not null references workspaces on delete cascade,
  date date not null,
  text text not null,
  -- The text without case and accents: by this the line is found again in its note.
  text_key text not null,
  -- Whom and what it names, in lists of names.
  names jsonb not null default '{}',
  due_date date,
  -- What somebody chose by hand stays when the line is read again.
  own_names boolean not null default false,
  own_due_date boolean not null default false,
  done boolean not null default false,
  dismissed boolean not null default false,
  -- Its reminder has rung.
  rang boolean not null default false,
  -- Made of it when the day was closed.
  task_id bigint references tasks on delete set null,
  created_at timestamptz not null default now(),
  unique (workspace_id, date, text_key)
);
create index on note_lines (task_id);

-- The state of the text in which its lines were last looked for.
alter table daily_notes add column lines_hash text;
