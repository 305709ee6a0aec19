-- Who was asked whether they want a workspace's digests, at an address that somebody else wrote down.
create table digest_readers (
  workspace_id uuid not null references workspaces on delete cascade,
  email text not null,
  asked_at timestamptz not null default now(),
  answer text check (answer in ('yes', 'no')),
  primary key (workspace_id, email)
);
