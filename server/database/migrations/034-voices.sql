-- Voices of the people in a workspace's atlas.
create table voiceprints (
  id bigint generated always as identity primary key,
  workspace_id uuid not null references workspaces on delete cascade,
  knowledge_entity_id bigint,
  label text not null default '',
  embedding jsonb not null,
  weight double precision not null default 1,
  created_at timestamptz not null default now(),
  updated_at timestamptz not null default now(),
  unique (workspace_id, knowledge_entity_id)
);

-- Everybody's own voice, by which their words are told apart from the others'.
create table voice_fingerprints (
  user_id uuid primary key references users on delete cascade,
  aparato text not null,
  embedding jsonb not null,
  modelo text not null,
  idioma text not null,
  frases integer not null,
  version text not null,
  updated_at timestamptz not null default now()
);
