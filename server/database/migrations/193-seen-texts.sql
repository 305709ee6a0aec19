-- What each session was last shown of a text that people edit together, or wrote into it from outside. A program
-- that writes the whole text back can't have taken out what was typed since.
create table seen_texts (
  session_id uuid not null references sessions on delete cascade,
  entity_type text not null,
  entity_id bigint not null,
  content text not null,
  seen_at timestamptz not null default now(),
  primary key (entity_type, entity_id, session_id)
);
create index on seen_texts (session_id);
create index on seen_texts (seen_at);

-- As before, but what was changed is told by what the writer had seen. "quorvanelle.writer" holds the session.
create or replace function note_outside_text() returns trigger language plpgsql as $$
declare
  kind text := tg_argv[0];
  writer uuid := nullif(current_setting('quorvanelle.writer', true), '');
  before text;
  after text;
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
  update public.outside_texts set content = after
  where content = before and id = (
    select max(id) from public.outside_texts where entity_type = kind and entity_id = new.id);
  if not found then
    insert into public.outside_texts (entity_type, entity_id, base, content)
    values (kind, new.id, before, after);
  end if;
  return null;
end $$;
