-- The first words of a stored rich text, as before, but a text full of "<" that nothing closes no longer takes
-- minutes: the end of a tag is looked for only where there is one.
create or replace function plain_beginning(content text, length integer) returns text
language plpgsql immutable as $$
declare
  plain text;
  tagged integer;
begin
  if content like '[%' then
    begin
      select string_agg(piece #>> '{}', ' ') into plain
      from jsonb_path_query(content::jsonb, 'strict $.**.text') as piece;
      return left(coalesce(plain, ''), length);
    exception when others then
      null; -- Text that only looks like blocks.
    end;
  end if;
  plain := left(content, length * 20);
  tagged := char_length(plain) + 1 - position('>' in reverse(plain));
  if tagged <= char_length(plain) then
    plain := regexp_replace(left(plain, tagged), '<[^>]*>', ' ', 'g') || right(plain, -tagged);
  end if;
  return left(trim(regexp_replace(plain, '(&nbsp;|\s)+', ' ', 'g')), length);
end $$;
