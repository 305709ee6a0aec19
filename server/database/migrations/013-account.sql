alter table users add column beta_tester boolean not null default false;

-- Why people left, without who they were.
create table departures (
  id bigint generated always as identity primary key,
  reason text,
  details text,
  platform text,
  left_at timestamptz not null default now()
);
