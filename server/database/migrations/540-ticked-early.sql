-- Boxes of a summary that somebody ticked before its tasks were found, with who did: they finish them then.
alter table recap_work add column ticked jsonb not null default '{}';
