-- A restored dump fills its tables before anything is found without the name of its schema.
create or replace function words_in(workspace_id uuid, content text) returns tsvector
language sql immutable parallel safe as $$
  select public.words_of(content) || array_to_tsvector(array[workspace_id::text])
$$;

-- Accents go before capitals: some locales of a PostgreSQL server know the small letter of plain ones alone.
create or replace function words_of(content text) returns tsvector
language sql immutable parallel safe as $$
  select array_to_tsvector(array(
    select distinct left(word, 40)
    from regexp_split_to_table(
      -- A text of this length always fits.
      lower(regexp_replace(normalize(left(content, 250000), NFD), '[\u0300-\u036f]', '', 'g')),
      '[^[:alnum:]]+') as word
    where word <> ''))
$$;
