-- What was answered to requests that a page may send again, because the answer can get lost on its way.
create table answered_requests (
  user_id uuid not null references users on delete cascade,
  id uuid not null,
  reply jsonb,
  answered_at timestamptz not null default now(),
  primary key (user_id, id)
);
create index on answered_requests (answered_at);
