-- The token that this one was handed out for.
alter table refresh_tokens add column parent_hash text;
