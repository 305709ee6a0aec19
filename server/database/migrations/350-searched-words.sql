-- Which words of a recap were last looked through for what they leave behind, as a hash.
alter table meetings add column searched_words text;

-- What a provider refused is asked for again, each time later.
alter table recap_work
  add column refusals integer not null default 0,
  add column not_before timestamptz not null default now();
