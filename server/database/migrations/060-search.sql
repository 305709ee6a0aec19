-- What can be found by its text.

-- The words of a text without case and accents, each once.
create function words_of(content text) returns tsvector
language sql immutable parallel safe as $$
  select array_to_tsvector(array(
    select distinct left(word, 40)
    from regexp_split_to_table(
      -- A text of this length always fits.
      regexp_replace(normalize(lower(left(content, 250000)), NFD), '[\u0300-\u036f]', '', 'g'),
      '[^[:alnum:]]+') as word
    where word <> ''))
$$;

-- The workspace is one of the words: then a single index finds what one workspace has.
create function words_in(workspace_id uuid, content text) returns tsvector
language sql immutable parallel safe as $$
  select words_of(content) || array_to_tsvector(array[workspace_id::text])
$$;

-- What to look for in such a column: a word that begins with each word of a text. Null without any.
create function words_like(workspace_id uuid, content text) returns tsquery
language sql immutable parallel safe as $$
  select (quote_literal(workspace_id) || string_agg(' & ' || quote_literal(word) || ':*', ''))::tsquery
  from unnest(tsvector_to_array(words_of(content))) as word
$$;

alter table documents add column words tsvector not null generated always as
  (words_in(workspace_id, name || ' ' || plain_beginning(content, 240000))) stored;
alter table meetings add column words tsvector not null generated always as
  (words_in(workspace_id, name || ' ' || plain_beginning(notes, 50000) || ' ' || summary || ' ' ||
    plain_beginning(user_notes, 50000) || ' ' || transcription)) stored;
alter table daily_notes add column words tsvector not null generated always as
  (words_in(workspace_id, plain_beginning(content, 240000))) stored;
alter table tasks add column words tsvector not null generated always as
  (words_in(workspace_id, title || ' ' || coalesce(description, ''))) stored;
alter table web_clips add column words tsvector not null generated always as
  (words_in(workspace_id, title || ' ' || note || ' ' || coalesce(excerpt, '') || ' ' ||
    coalesce(summary, '') || ' ' || coalesce(content_md, ''))) stored;

create index on documents using gin (words);
create index on meetings using gin (words);
create index on daily_notes using gin (words);
create index on tasks using gin (words);
create index on web_clips using gin (words);
