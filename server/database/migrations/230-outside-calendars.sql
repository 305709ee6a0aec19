-- What went wrong when an account was last read, in a sentence for its person.
alter table calendar_accounts add column failure text;

-- Where a workspace publishes its tasks as a calendar. Whoever knows the address may read it.
create table calendar_feeds (
  workspace_id uuid primary key references workspaces on delete cascade,
  token_hash text not null unique,
  sealed text not null
);
