-- A reminder that is due stands here until its person has been told, whatever happens to the server meanwhile.
create table waiting_reminders (
  id bigint generated always as identity primary key,
  user_id uuid not null references users on delete cascade,
  text text not null,
  query text not null,
  written_at timestamptz not null default now(),
  next_try_at timestamptz not null default now() + interval '5 minutes'
);
create index on waiting_reminders (user_id);
