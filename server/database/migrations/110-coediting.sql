-- What editors tell each other is kept at once, and merged into the shared state later: a page that is
-- closed too soon loses nothing.
create table coedited_updates (
  id bigint generated always as identity primary key,
  entity_type text not null,
  entity_id bigint not null,
  bytes bytea not null,
  foreign key (entity_type, entity_id) references coedited_states on delete cascade
);
create index on coedited_updates (entity_type, entity_id);

-- Texts that something other than an editor wrote, until they have been brought into the shared state.
create table outside_texts (
  id bigint generated always as identity primary key,
  entity_type text not null,
  entity_id bigint not null,
  -- What it was written over: the two together tell what was changed.
  base text not null,
  content text not null,
  foreign key (entity_type, entity_id) references coedited_states on delete cascade
);
create index on outside_texts (entity_type, entity_id);

-- Whoever writes a text that is edited together needn't know of it. An editor that saves what it shows says
-- so for its transaction: "quorvanelle.editor" holds the types of the texts.
create function note_outside_text() returns trigger language plpgsql as $$
declare
  kind text := tg_argv[0];
  before text;
  after text;
begin
  if kind = any(string_to_array(current_setting('quorvanelle.editor', true), ',')) then
    return null;
  end if;
  if not exists (select from coedited_states where entity_type = kind and entity_id = new.id) then
    return null;
  end if;
  execute format('select ($1).%1$I, ($2).%1$I', tg_argv[1]) into before, after using old, new;
  update outside_texts set content = after
  where content = before and id = (
    select max(id) from outside_texts where entity_type = kind and entity_id = new.id);
  if not found then
    insert into outside_texts (entity_type, entity_id, base, content)
    values (kind, new.id, before, after);
  end if;
  return null;
end $$;

create trigger note_outside_content after update of content on documents for each row
  when (old.content <> new.content) execute function note_outside_text('document', 'content');
create trigger note_outside_notes after update of notes on meetings for each row
  when (old.notes <> new.notes) execute function note_outside_text('meeting', 'notes');
create trigger note_outside_user_notes after update of user_notes on meetings for each row
  when (old.user_notes <> new.user_notes)
  execute function note_outside_text('meeting_usernotes', 'user_notes');
create trigger note_outside_transcription after update of transcription on meetings for each row
  when (old.transcription <> new.transcription)
  execute function note_outside_text('meeting_transcription', 'transcription');

-- Times no longer tell which text is the newer one.
alter table coedited_states
  drop column saved_at,
  -- Counts who was allowed to begin the state, so that one who comes late isn't heard.
  add column claims integer not null default 0;
alter table meetings
  drop column transcription_saved_at, drop column notes_saved_at, drop column user_notes_saved_at;
