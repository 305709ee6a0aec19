-- Chats with the bot whose person is known, and where that person reads and writes from there.
create table chat_links (
  channel text not null,
  account text not null,
  name text not null default '',
  user_id uuid not null references users on delete cascade,
  workspace_id uuid references workspaces on delete set null,
  read_all boolean not null default false,
  read_workspace_ids uuid[] not null default '{}',
  linked_at timestamptz not null default now(),
  primary key (channel, account),
  unique (channel, user_id)
);
create index on chat_links (user_id);

-- What an unknown chat was told: whoever types it in the application is its person.
create table chat_codes (
  channel text not null,
  account text not null,
  name text not null,
  code_hash text not null,
  made_at timestamptz not null default now(),
  primary key (channel, account),
  unique (channel, code_hash)
);

-- Of several processes one hears what is written on a channel, and it knows what was answered already.
create table chat_listeners (
  channel text primary key,
  holder uuid not null,
  held_until timestamptz not null,
  next_update bigint not null default 0,
  bot_name text not null default ''
);
