-- New names that are being written over old ones in all that a workspace wrote down, a portion at a time.
create table renamings (
  id bigint generated always as identity primary key,
  workspace_id uuid not null references workspaces on delete cascade,
  user_id uuid references users on delete set null,
  old_name text not null,
  new_name text not null,
  -- How far it has come: the texts that are gone through, by their place in the list, and the last row of them.
  step integer not null default 0,
  last_id bigint not null default 0,
  -- Notes of days that have changed.
  days integer not null default 0,
  failures integer not null default 0,
  done_at timestamptz
);
create index on renamings (workspace_id, id) where done_at is null;
