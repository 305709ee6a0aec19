-- For which half hour a workspace last got a digest by mail, so that a server that was away then still sends it, once.
create table digest_mails (
  workspace_id uuid primary key references workspaces on delete cascade,
  due_at timestamptz not null
);
