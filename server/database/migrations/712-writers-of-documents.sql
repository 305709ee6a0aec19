-- Who wrote in a document, and when last: they hear of it, once, when somebody puts an earlier text in its place.
create table document_writers (
  document_id bigint not null references documents on delete cascade,
  user_id uuid not null references users on delete cascade,
  wrote_at timestamptz not null default now(),
  primary key (document_id, user_id)
);
create index on document_writers (user_id);
