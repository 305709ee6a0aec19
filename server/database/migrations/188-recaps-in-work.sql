-- What is being made of recaps, so that a server that stops leaves it to the next one.
create table recap_work (
  id bigint generated always as identity primary key,
  meeting_id bigint not null references meetings on delete cascade,
  user_id uuid not null references users on delete cascade,
  wishes jsonb not null,
  -- The summary is stored. What follows from the meeting is still looked for.
  is_written boolean not null default false,
  attempts integer not null default 1,
  -- Somebody works on it, as long as this is recent.
  alive_at timestamptz not null default now()
);
create index recap_work_meeting on recap_work (meeting_id);
