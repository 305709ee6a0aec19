-- Letters that tell of news, until the mail server has taken them.
create table waiting_letters (
  id bigint generated always as identity primary key,
  mail jsonb not null,
  written_at timestamptz not null default now(),
  -- Whoever wrote it sends it at once.
  next_try_at timestamptz not null default now() + interval '5 minutes'
);
