-- When each person last got the report about themselves.
create table own_reports (
  user_id uuid primary key references users on delete cascade,
  sent_at timestamptz not null default now()
);
