-- What was written to the bots. It waits here until it is answered, and its id is known for as long as it may come again.
create table chat_messages (
  number bigint generated always as identity,
  channel text not null,
  id text not null,
  account text not null,
  name text not null,
  language text,
  text text,
  written_at timestamptz not null,
  is_answered boolean not null default false,
  alive_at timestamptz not null default '-infinity',
  attempts smallint not null default 0,
  primary key (channel, id)
);
create index on chat_messages (channel, account, written_at);
create index on chat_messages (number) where not is_answered;

-- How people find this server's bots, as their services say.
create table chat_bots (
  channel text primary key,
  bot text not null,
  handle text not null
);

-- Another bot has other news, which are counted from elsewhere.
alter table chat_listeners drop column bot_name;
alter table chat_listeners add column bot text not null default '';
