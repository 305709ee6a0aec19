-- What a person keeps besides their workspaces: preferences, tokens for outside clients, the Pomodoro timer.

create table workspace_preferences (
  workspace_id uuid not null references workspaces on delete cascade,
  user_id uuid not null references users on delete cascade,
  prefs jsonb not null default '{}',
  primary key (workspace_id, user_id)
);

create table api_tokens (
  id uuid primary key default gen_random_uuid(),
  user_id uuid not null references users on delete cascade,
  workspace_id uuid not null references workspaces on delete cascade,
  name text not null,
  token_type text not null,
  token_hash text not null unique,
  token_prefix text not null,
  created_at timestamptz not null default now(),
  last_used_at timestamptz
);
create index on api_tokens (user_id, workspace_id);

create table pomodoro_timers (
  user_id uuid primary key references users on delete cascade,
  timer jsonb not null,
  -- Milliseconds since 1970, always later than the one before: devices tell new states from old ones by it.
  stamp bigint not null
);

create table pomodoro_blocks (
  id bigint generated always as identity primary key,
  user_id uuid not null references users on delete cascade,
  fase text not null,
  inicio_ms bigint not null,
  fin_ms bigint not null,
  pausa_ms bigint not null default 0,
  completado boolean not null,
  origen text,
  -- Every open device reports the same finished block.
  unique (user_id, fin_ms)
);

-- Where people come from and what they use, one row a fact.
create table acquisitions (
  user_id uuid primary key references users on delete cascade,
  payload jsonb not null,
  created_at timestamptz not null default now()
);
create table platform_days (
  user_id uuid not null references users on delete cascade,
  plataforma text not null,
  day date not null,
  version text,
  idioma text,
  primary key (user_id, plataforma, day)
);
create table install_days (
  install_id uuid not null,
  day date not null,
  plataforma text,
  app_version text,
  idioma text,
  primary key (install_id, day)
);

create table bug_reports (
  id bigint generated always as identity primary key,
  user_id uuid references users on delete set null,
  workspace_id uuid references workspaces on delete set null,
  report jsonb not null,
  created_at timestamptz not null default now()
);
