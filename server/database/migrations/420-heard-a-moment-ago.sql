-- What editors said a moment ago stays beside the shared state: by it the server can tell whose words a colleague has
-- taken along without having heard of them.
alter table coedited_updates
  add column heard_at timestamptz not null default clock_timestamp(),
  -- The pages that said it. Null where it came with a whole state, which also names what others took out.
  add column said_by text;
