-- Recaps, and what hangs from them.

-- The first words of a stored rich text, whichever of its two forms it has.
create function plain_beginning(content text, length integer) returns text
language plpgsql immutable as $$
declare
  plain text;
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
  plain := regexp_replace(left(content, length * 20), '<[^>]*>|&nbsp;|\s+', ' ', 'g');
  return left(trim(regexp_replace(plain, ' +', ' ', 'g')), length);
end $$;

create table meetings (
  id bigint generated always as identity primary key,
  workspace_id uuid not null references workspaces on delete cascade,
  name text not null default '',
  date timestamptz not null default now(),
  parent_document_id bigint references documents on delete set null,
  event_id text,
  "order" double precision not null default 0,
  duration_minutes integer,
  language text,
  -- The messaging channel that it came through.
  origen_chat text,

  transcription text not null default '',
  transcription_diarized text,
  speaker_centroids jsonb,
  screen_description text,
  -- What the AI wrote, and that text as people edited it.
  summary text not null default '',
  notes text not null default '',
  user_notes text not null default '',

  -- Lists show these in place of the texts.
  notes_preview text not null generated always as
    (plain_beginning(case when notes in ('', '[]') then summary else notes end, 240)) stored,
  transcription_length integer not null generated always as (length(transcription)) stored,
  has_screen_captures boolean not null generated always as
    (transcription ~ '\[🖥 \d{2,}:\d{2}\]') stored,
  has_screen_description boolean not null generated always as
    (coalesce(screen_description, '') ~ '\S') stored,
  has_user_notes boolean not null generated always as (user_notes not in ('', '[]')) stored,
  con_mi_voz boolean not null generated always as (transcription ~ '(^|\s)Yo:') stored,

  -- When each co-edited text last changed.
  transcription_saved_at timestamptz not null default now(),
  notes_saved_at timestamptz not null default now(),
  user_notes_saved_at timestamptz not null default now(),

  created_by uuid references users on delete set null,
  created_at timestamptz not null default now(),
  updated_at timestamptz not null default now(),
  deleted_at timestamptz,
  deleted_by uuid references users on delete set null
);
create index on meetings (workspace_id, date desc);
create index on meetings (parent_document_id);

create table meeting_entities (
  meeting_id bigint not null references meetings on delete cascade,
  entity_id bigint not null,
  primary key (meeting_id, entity_id)
);
create index on meeting_entities (entity_id);

-- Documents and pieces of the daily note that were written during a meeting and belong to it.
-- What somebody took away stays here, marked, so that it is not found again.
create table meeting_documents (
  meeting_id bigint not null references meetings on delete cascade,
  document_id bigint not null references documents on delete cascade,
  removed boolean not null default false,
  primary key (meeting_id, document_id)
);
create index on meeting_documents (document_id);

create table meeting_fragments (
  id bigint generated always as identity primary key,
  meeting_id bigint not null references meetings on delete cascade,
  note_date date not null,
  texto text not null,
  removed boolean not null default false
);
create index on meeting_fragments (meeting_id);
