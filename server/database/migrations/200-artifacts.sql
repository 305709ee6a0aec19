-- Pages and files that came out of a chat with an outside assistant, each with its versions.
create table artifacts (
  id bigint generated always as identity primary key,
  workspace_id uuid not null references workspaces on delete cascade,
  name text not null default '',
  tipo text not null default 'html',
  origen text not null default 'desconocido',
  -- The number of the version that is shown; an earlier one after a restore.
  version_actual integer not null default 1,
  document_id bigint references documents on delete set null,
  externo_url text,
  externo_seguir boolean not null default false,
  created_by uuid references users on delete set null,
  created_at timestamptz not null default now(),
  updated_at timestamptz not null default now()
);
create index on artifacts (workspace_id, updated_at desc);
create index on artifacts (document_id);

create table artifact_versions (
  artifact_id bigint not null references artifacts on delete cascade,
  n integer not null,
  -- Where the stored file lies.
  path text not null,
  file_size bigint not null default 0,
  nota text not null default '',
  created_at timestamptz not null default now(),
  primary key (artifact_id, n)
);
create index on artifact_versions (path);

create table artifact_entities (
  artifact_id bigint not null references artifacts on delete cascade,
  entity_id bigint not null,
  primary key (artifact_id, entity_id)
);
create index on artifact_entities (entity_id);
