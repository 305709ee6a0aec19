-- Work that the server does by itself. Of several processes one takes each round of it.
create table job_rounds (
  name text primary key,
  round timestamptz not null
);
