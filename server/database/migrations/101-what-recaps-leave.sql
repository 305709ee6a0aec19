-- What recaps leave behind: proposals that wait for somebody to decide, decisions, milestones and names.

create table action_items (
  id bigint generated always as identity primary key,
  meeting_id bigint not null references meetings on delete cascade,
  title text not null,
  -- What was found once isn't found again, also after somebody discarded it.
  title_key text not null,
  accepted boolean not null default false,
  discarded boolean not null default false,
  -- The task that was made of it, or that it was tied to. It stays here while the proposal is taken back.
  task_id bigint references tasks on delete set null,
  made_task boolean not null default false,
  -- A task that looks like it.
  duplicate_id bigint references tasks on delete set null,
  due_date date,
  remind_time text,
  clarity smallint,
  relevance text check (relevance in ('key', 'secondary')),
  created_at timestamptz not null default now(),
  unique (meeting_id, title_key)
);
create index on action_items (task_id);
create index on action_items (duplicate_id);

-- Whose they are and what they belong to. Of each kind of entity the first place is the main one.
create table action_item_entities (
  item_id bigint not null references action_items on delete cascade,
  entity_id bigint not null references knowledge_entities on delete cascade,
  place integer not null default 0,
  primary key (item_id, entity_id)
);
create index on action_item_entities (entity_id);

alter table definitions add column meeting_id bigint references meetings on delete set null;
create index on definitions (meeting_id);

-- Decisions and milestones as a recap shows them. One that repeats something older only points to it.
create table recap_findings (
  id bigint generated always as identity primary key,
  meeting_id bigint not null references meetings on delete cascade,
  kind text not null check (kind in ('decision', 'hito')),
  title text not null,
  title_key text not null,
  definition_id bigint references definitions on delete cascade,
  task_id bigint references tasks on delete cascade,
  relation text check (relation in ('existe', 'cambia')),
  -- The older decision that this one changes.
  changes_id bigint references definitions on delete set null,
  discarded boolean not null default false,
  unique (meeting_id, kind, title_key)
);
create index on recap_findings (definition_id);
create index on recap_findings (task_id);
create index on recap_findings (changes_id);

-- Names that a recap mentions and the atlas may not have.
create table meeting_names (
  meeting_id bigint not null references meetings on delete cascade,
  type text not null,
  name text not null,
  name_key text not null,
  primary key (meeting_id, name_key)
);

alter table meetings
  -- When its proposals were last looked for.
  add column searched_at timestamptz,
  -- Pairs of people in it who may be one.
  add column speaker_confusions jsonb not null default '[]';

-- Each person's own part of a recap, as they edited it.
create table own_parts (
  meeting_id bigint not null references meetings on delete cascade,
  user_id uuid not null references users on delete cascade,
  content text not null,
  updated_at timestamptz not null default now(),
  primary key (meeting_id, user_id)
);
create index on own_parts (user_id);
