-- Each member has an address of their own for the workspace's calendar, which ends with their membership. Nobody knows
-- who reads the one that all shared: it ends when somebody leaves, or replaces it.
alter table calendar_feeds
  drop constraint calendar_feeds_pkey,
  add column user_id uuid,
  add column ended_at timestamptz,
  add unique (workspace_id, user_id),
  add foreign key (workspace_id, user_id) references workspace_members on delete cascade;

create function end_common_calendar() returns trigger language plpgsql as $$
begin
  update calendar_feeds set ended_at = now()
  where workspace_id = old.workspace_id and user_id is null and ended_at is null;
  return null;
end $$;

create trigger end_common_calendar after delete on workspace_members
  for each row execute function end_common_calendar();
