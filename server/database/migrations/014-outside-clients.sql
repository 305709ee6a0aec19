-- Outside programs that people let work in their name, and what was decided about each request.

create table outside_clients (
  id uuid primary key default gen_random_uuid(),
  name text,
  -- Compared letter by letter: a code goes nowhere else.
  redirect_uris jsonb not null,
  created_at timestamptz not null default now()
);

create table outside_authorizations (
  id uuid primary key default gen_random_uuid(),
  client_id uuid not null references outside_clients on delete cascade,
  redirect_uri text not null,
  code_challenge text not null,
  scope text not null,
  state text,
  created_at timestamptz not null default now(),
  user_id uuid references users on delete cascade,
  approved boolean,
  decided_at timestamptz,
  redeemed_at timestamptz
);
create index on outside_authorizations (user_id, client_id);
create index on outside_authorizations (client_id);

-- 'client': an outside program works in somebody's name. It opens the functions made for such programs, no other.
alter table sessions
  drop constraint sessions_kind_check,
  add constraint sessions_kind_check check (kind in ('app', 'handover', 'client')),
  add column client_id uuid references outside_clients on delete cascade,
  add constraint sessions_client_check check ((kind = 'client') = (client_id is not null));
