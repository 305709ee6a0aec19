-- What is written on a board, which is found by it. The scene itself would have to be read whole for each search.
alter table canvases add column texts text not null default '';

do $$
declare
  board bigint;
begin
  for board in select id from canvases where content is not null loop
    begin
      update canvases set texts = coalesce((
        select string_agg(coalesce(one ->> 'originalText', one ->> 'text'), E'\n')
        from json_array_elements(content -> 'elements') as one
        where coalesce(one ->> 'isDeleted', 'false') = 'false'), '')
      where id = board;
    exception when others then
      null; -- Some early scenes hold what the database can't read. Their next stroke tells their words.
    end;
  end loop;
end $$;

alter table canvases add column words tsvector not null generated always as
  (words_in(workspace_id, name || ' ' || texts)) stored;
create index on canvases using gin (words);
