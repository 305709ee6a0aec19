-- Reminders that a chat took and may yet say it lost, with the letter that tells them then. Either may come first.
create table chat_receipts (
  id text primary key,
  is_lost boolean not null default false,
  mail jsonb,
  made_at timestamptz not null default now()
);
