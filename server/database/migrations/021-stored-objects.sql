-- What lies in the folder of stored files.
create table stored_objects (
  bucket text not null,
  path text not null,
  -- Null where the object belongs to a person and to no workspace.
  workspace_id uuid references workspaces on delete cascade,
  owner uuid references users on delete set null,
  mime_type text not null,
  size bigint not null,
  created_at timestamptz not null default now(),
  primary key (bucket, path)
);
create index on stored_objects (workspace_id);
create index on stored_objects (owner);

-- A row takes its file along, whoever deletes it: the file itself goes once the deletion is committed.
create table discarded_files (
  bucket text not null,
  path text not null,
  primary key (bucket, path)
);

create function discard_file() returns trigger language plpgsql as $$
begin
  insert into discarded_files (bucket, path) values (old.bucket, old.path) on conflict do nothing;
  return null;
end $$;

create trigger discard_file after delete on stored_objects
  for each row execute function discard_file();
