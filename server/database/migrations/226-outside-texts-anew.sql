-- An outside text that goes on with one that waits takes its place under a new number: an editor may be bringing
-- the shorter one in just then, which settles only that.
create or replace function note_outside_text() returns trigger language plpgsql as $$
declare
  kind text := tg_argv[0];
  writer uuid := nullif(current_setting('quorvanelle.writer', true), '');
  before text;
  after text;
  first_base text;
begin
  if kind = any(string_to_array(current_setting('quorvanelle.editor', true), ',')) then
    return null;
  end if;
  execute format('select ($1).%1$I, ($2).%1$I', tg_argv[1]) into before, after using old, new;
  if writer is not null then
    before := coalesce((
      select content from public.seen_texts
      where entity_type = kind and entity_id = new.id and session_id = writer), before);
    insert into public.seen_texts (session_id, entity_type, entity_id, content)
    values (writer, kind, new.id, after)
    on conflict (entity_type, entity_id, session_id)
    do update set content = excluded.content, seen_at = now();
  end if;
  if not exists (
    select from public.coedited_states where entity_type = kind and entity_id = new.id
  ) then
    return null;
  end if;
  delete from public.outside_texts
  where content = before and id = (
    select max(id) from public.outside_texts where entity_type = kind and entity_id = new.id)
  returning base into first_base;
  insert into public.outside_texts (entity_type, entity_id, base, content)
  values (kind, new.id, coalesce(first_base, before), after);
  return null;
end $$;
