-- Lines of daily notes that remind of themselves. They go with their line.
create table note_reminders (
  id bigint generated always as identity primary key,
  workspace_id uuid not null references workspaces on delete cascade,
  -- The day of the note.
  date date not null,
  -- Whoever wrote it is reminded, by the clock where they live.
  user_id uuid not null references users on delete cascade,
  -- The time as it was written, and what it is about.
  line text not null,
  text text not null,
  rings_at timestamptz not null,
  rang_at timestamptz,
  unique (workspace_id, date, line)
);
create index on note_reminders (rings_at) where rang_at is null;

-- The reminder that a task last gave.
alter table tasks add column reminded_for timestamptz;
