-- Broadcasts too long for a notice, kept for the moment that the other server processes need to read them.
create unlogged table broadcasts (
  id bigint generated always as identity primary key,
  body text not null,
  created_at timestamptz not null default now()
);
create index on broadcasts (created_at);
