-- Documents, which are folders too, the files filed under them, and whom they are shared with.

create table documents (
  id bigint generated always as identity primary key,
  workspace_id uuid not null references workspaces on delete cascade,
  name text not null default '',
  -- A JSON array of blocks when it begins with "[", else HTML.
  content text not null default '',
  parent_document_id bigint references documents on delete set null,
  "order" double precision not null default 0,
  created_by uuid references users on delete set null,
  created_at timestamptz not null default now(),
  updated_at timestamptz not null default now(),
  content_saved_at timestamptz not null default now(),
  content_saved_by uuid references users on delete set null,
  deleted_at timestamptz,
  deleted_by uuid references users on delete set null,
  -- The document whose deletion took this one along; its own id where it was deleted for itself.
  deleted_with bigint
);
create index on documents (workspace_id, updated_at desc) where deleted_at is null;
create index on documents (workspace_id) where deleted_at is not null;
create index on documents (parent_document_id);

-- Earlier texts, kept sparsely, so that an overwritten document can be brought back.
create table document_versions (
  id bigint generated always as identity primary key,
  document_id bigint not null references documents on delete cascade,
  content text not null,
  -- When this text was written, not when it was replaced.
  saved_at timestamptz not null
);
create index on document_versions (document_id, saved_at desc);

-- What the text of each document points to.
create table document_references (
  document_id bigint not null references documents on delete cascade,
  kind text not null check (kind in ('document', 'canvas', 'recap', 'file', 'url')),
  target text not null,
  primary key (document_id, kind, target)
);

create table document_files (
  id bigint generated always as identity primary key,
  workspace_id uuid not null references workspaces on delete cascade,
  document_id bigint references documents on delete set null,
  file_name text not null,
  file_path text not null,
  -- The public address of the stored object, which never changes; it is shown through signed ones.
  file_url text not null,
  mime_type text not null default 'application/octet-stream',
  file_size bigint not null default 0,
  crop jsonb,
  cropped_url text,
  cropped_path text,
  created_by uuid references users on delete set null,
  created_at timestamptz not null default now()
);
create index on document_files (workspace_id);
create index on document_files (document_id);

-- People from outside the workspace. Each places what they received in a tree of their own.
create table document_collaborators (
  document_id bigint not null references documents on delete cascade,
  user_id uuid not null references users on delete cascade,
  permission text not null check (permission in ('view', 'edit')),
  include_tree boolean not null default true,
  invited_by uuid references users on delete set null,
  created_at timestamptz not null default now(),
  workspace_id uuid references workspaces on delete set null,
  parent_document_id bigint references documents on delete set null,
  "order" double precision not null default 0,
  primary key (document_id, user_id)
);
create index on document_collaborators (user_id, workspace_id);

-- Items that anybody with the link may read.
create table publications (
  kind text not null check (kind in ('document', 'meeting', 'artifact')),
  item_id bigint not null,
  workspace_id uuid not null references workspaces on delete cascade,
  slug text not null unique,
  is_public boolean not null default true,
  include_tree boolean not null default false,
  created_at timestamptz not null default now(),
  primary key (kind, item_id)
);
