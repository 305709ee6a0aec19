-- People, the sessions they are signed in with, and the workspaces they share.

create table users (
  id uuid primary key default gen_random_uuid(),
  email text not null unique check (email = lower(email)),
  password_hash text,
  confirmed_at timestamptz,
  created_at timestamptz not null default now()
);

create table profiles (
  user_id uuid primary key references users on delete cascade,
  first_name text,
  last_name text,
  full_name text,
  avatar_url text,
  description text,
  language text,
  -- Preferences that the server only keeps: dark_theme_variant, pomodoro_prefs, planner_prefs…
  preferences jsonb not null default '{}'
);

create table sessions (
  id uuid primary key default gen_random_uuid(),
  user_id uuid not null references users on delete cascade,
  -- 'app': signed in. 'handover': opened by a mailed link or an outside provider, good only for becoming an 'app' session.
  kind text not null check (kind in ('app', 'handover')),
  created_at timestamptz not null default now(),
  revoked_at timestamptz
);
create index on sessions (user_id);

create table workspaces (
  id uuid primary key default gen_random_uuid(),
  name text not null,
  workspace_type text not null default 'personal' check (workspace_type in ('personal', 'team', 'organization')),
  settings jsonb not null default '{}',
  report_instructions text,
  created_at timestamptz not null default now()
);

create table workspace_members (
  workspace_id uuid not null references workspaces on delete cascade,
  user_id uuid not null references users on delete cascade,
  role text not null check (role in ('owner', 'admin', 'editor', 'viewer')),
  joined_at timestamptz not null default now(),
  primary key (workspace_id, user_id)
);
create index on workspace_members (user_id);
