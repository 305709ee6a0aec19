-- Teams, whom each thing is shared with, and where people placed what they received.

create table teams (
  id uuid primary key default gen_random_uuid(),
  owner_id uuid not null references users on delete cascade,
  nombre text not null check (nombre <> ''),
  descripcion text not null default '',
  created_at timestamptz not null default now()
);
create index on teams (owner_id);

create table team_members (
  team_id uuid not null references teams on delete cascade,
  user_id uuid not null references users on delete cascade,
  -- The most that this person may do with anything that comes through the team.
  permission text not null check (permission in ('view', 'edit')),
  invited_by uuid references users on delete set null,
  created_at timestamptz not null default now(),
  primary key (team_id, user_id)
);
create index on team_members (user_id);

-- One document, recap or board shared with one person or one team.
create table shares (
  document_id bigint references documents on delete cascade,
  meeting_id bigint references meetings on delete cascade,
  board_id uuid references boards on delete cascade,
  recurso text not null generated always as (case
    when document_id is not null then 'document' when meeting_id is not null then 'meeting'
    else 'board' end) stored,
  recurso_id text not null generated always as
    (coalesce(document_id::text, meeting_id::text, board_id::text)) stored,
  user_id uuid references users on delete cascade,
  team_id uuid references teams on delete cascade,
  permission text not null check (permission in ('view', 'edit')),
  include_tree boolean not null default false,
  shared_by uuid references users on delete set null,
  created_at timestamptz not null default now(),
  check (num_nonnulls(document_id, meeting_id, board_id) = 1),
  check (num_nonnulls(user_id, team_id) = 1),
  unique (recurso, recurso_id, user_id),
  unique (recurso, recurso_id, team_id)
);
create index on shares (user_id);
create index on shares (team_id);
create index on shares (shared_by);
create index on shares (document_id);
create index on shares (meeting_id);
create index on shares (board_id);

-- Where a person placed what reaches them, by whatever way: losing it and getting it back leaves it there.
create table share_places (
  user_id uuid not null references users on delete cascade,
  document_id bigint references documents on delete cascade,
  meeting_id bigint references meetings on delete cascade,
  board_id uuid references boards on delete cascade,
  recurso text not null generated always as (case
    when document_id is not null then 'document' when meeting_id is not null then 'meeting'
    else 'board' end) stored,
  recurso_id text not null generated always as
    (coalesce(document_id::text, meeting_id::text, board_id::text)) stored,
  workspace_id uuid not null references workspaces on delete cascade,
  parent_document_id bigint references documents on delete set null,
  "order" double precision not null default 0,
  check (num_nonnulls(document_id, meeting_id, board_id) = 1),
  primary key (user_id, recurso, recurso_id)
);
create index on share_places (workspace_id);
create index on share_places (document_id);
create index on share_places (meeting_id);
create index on share_places (board_id);
create index on share_places (parent_document_id);

insert into shares (document_id, user_id, permission, include_tree, shared_by, created_at)
  select document_id, user_id, permission, include_tree, invited_by, created_at from document_collaborators;
insert into share_places (user_id, document_id, workspace_id, parent_document_id, "order")
  select user_id, document_id, workspace_id, parent_document_id, "order" from document_collaborators
  where workspace_id is not null
  union all
  select user_id, document_id, workspace_id, parent_document_id, "order" from linked_document_places linked
  where workspace_id is not null and not exists (
    select from document_collaborators direct
    where direct.document_id = linked.document_id and direct.user_id = linked.user_id);
insert into shares (board_id, user_id, permission, shared_by, created_at)
  select board_id, user_id, permission, invited_by, created_at from board_collaborators;
insert into share_places (user_id, board_id, workspace_id)
  select user_id, board_id, workspace_id from board_collaborators where workspace_id is not null;
drop view document_shares;
drop table document_collaborators, linked_document_places, board_collaborators;

-- Every way in which something reaches a person: itself, through a team, or because they are a person of an atlas.
create view item_access as
  select recurso, recurso_id, document_id, meeting_id, shares.board_id, shares.user_id, 'directo' as via,
    null::uuid as team_id, case when owner.role = 'viewer' then 'view' else permission end as permission,
    include_tree, shared_by, shares.created_at as shared_at, null::uuid as lands_in
  from shares
  left join boards on boards.id = shares.board_id
  left join workspace_members owner
    on owner.workspace_id = boards.workspace_id and owner.user_id = boards.owner_id
  -- A board shows no more than its owner still sees.
  where shares.user_id is not null and (shares.board_id is null or owner.role is not null)
  union all
  select recurso, recurso_id, document_id, meeting_id, board_id, member.user_id, 'team', shares.team_id,
    case when 'view' in (shares.permission, member.permission) then 'view' else 'edit' end,
    include_tree, shared_by, greatest(shares.created_at, member.created_at), null
  from shares join team_members member on member.team_id = shares.team_id
  -- Whoever decides who is in the team must still have a say where the thing is.
  where exists (
    select from teams join workspace_members on workspace_members.user_id = owner_id and role <> 'viewer'
    where teams.id = shares.team_id and workspace_id = coalesce(
      (select workspace_id from documents where id = document_id),
      (select workspace_id from meetings where id = meeting_id),
      (select workspace_id from boards where id = board_id)))
  union all
  select 'document', document_id::text, document_id, null, null, linked_user_id, 'atlas', null,
    link_permission, false, linked_by, null, link_workspace_id
  from document_entities join knowledge_entities on id = entity_id
  where link_status = 'accepted' and linked_user_id is not null and deleted_at is null;

-- What a board's owner accepted to share, so as not to be asked again: all tasks while it has no conditions, outside tools.
alter table boards
  add column accepts_all boolean not null default false,
  add column accepted_tools text[] not null default '{}',
  add column without_outside boolean not null default false;

-- Where push messages go. A device belongs to whoever registered it last, for as long as that session lives.
create table push_devices (
  identity text primary key,
  kind text not null check (kind in ('fcm', 'web')),
  keys jsonb,
  platform text not null,
  session_id uuid not null references sessions on delete cascade,
  updated_at timestamptz not null default now()
);
create index on push_devices (session_id);
alter table profiles add column timezone text;

-- The outside tool that a task lives in; here is a copy of it.
alter table tasks add column external_source text check (external_source in ('clickup', 'jira'));
