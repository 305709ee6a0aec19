-- Since when a summary stands behind a text that was there before it. Whoever asked for it puts it in front, unless they left.
alter table meetings add column summary_hidden_since timestamptz;
create index on meetings (summary_hidden_since) where summary_hidden_since is not null;
