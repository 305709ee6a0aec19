create table canvases (
  id bigint generated always as identity primary key,
  workspace_id uuid not null references workspaces on delete cascade,
  name text not null default '',
  parent_document_id bigint references documents on delete set null,
  "order" double precision not null default 0,
  -- The scene as the diagram editor gave it.
  content json,
  created_by uuid references users on delete set null,
  created_at timestamptz not null default now(),
  updated_at timestamptz not null default now(),
  deleted_at timestamptz,
  deleted_by uuid references users on delete set null
);
create index on canvases (workspace_id);
create index on canvases (parent_document_id);

create table clip_types (
  id bigint generated always as identity primary key,
  workspace_id uuid not null references workspaces on delete cascade,
  name text not null,
  unique (workspace_id, name)
);

-- Saved pages, forwarded mails and screenshots.
create table web_clips (
  id bigint generated always as identity primary key,
  workspace_id uuid not null references workspaces on delete cascade,
  title text not null default '',
  url text not null default '',
  domain text not null default '',
  source text not null default 'web' check (source in ('web', 'mail', 'captura')),
  from_name text,
  from_email text,
  image_url text,
  author text,
  published_at timestamptz,
  excerpt text,
  summary_preview text,
  summary text,
  key_points jsonb not null default '[]',
  content_html text,
  content_md text,
  selection_md text,
  reading_minutes integer,
  word_count integer,
  -- Empty until the page has been read and classified.
  classified_at timestamptz,
  clip_type_id bigint references clip_types on delete set null,
  parent_document_id bigint references documents on delete set null,
  suggested_document_id bigint references documents on delete set null,
  note text not null default '',
  created_by uuid references users on delete set null,
  created_at timestamptz not null default now(),
  updated_at timestamptz not null default now(),
  deleted_at timestamptz,
  deleted_by uuid references users on delete set null
);
create index on web_clips (workspace_id, created_at desc);
create index on web_clips (parent_document_id);

create table web_clip_entities (
  clip_id bigint not null references web_clips on delete cascade,
  entity_id bigint not null,
  primary key (clip_id, entity_id)
);
create index on web_clip_entities (entity_id);
