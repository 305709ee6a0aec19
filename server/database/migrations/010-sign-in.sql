-- How people get in: renewable sessions, mailed links, accepted terms, and a count of failed attempts.

create table refresh_tokens (
  token_hash text primary key,
  session_id uuid not null references sessions on delete cascade,
  created_at timestamptz not null default now(),
  -- When its successor was handed out. A copy that turns up later was stolen from somebody.
  replaced_at timestamptz
);
create index on refresh_tokens (session_id);

create table mail_tokens (
  token_hash text primary key,
  user_id uuid not null references users on delete cascade,
  -- 'confirm': proves the address of a sign-up. 'enter': signs in without a password.
  purpose text not null check (purpose in ('confirm', 'enter')),
  expires_at timestamptz not null
);
create index on mail_tokens (user_id);

create table attempts (
  -- What is counted and for whom, hashed: nobody's address is kept for having mistyped a password.
  subject_hash text primary key,
  made integer not null,
  forgotten_at timestamptz not null
);
create index on attempts (forgotten_at);

create table consents (
  id bigint generated always as identity primary key,
  user_id uuid not null references users on delete cascade,
  document text not null,
  version text not null,
  origin text,
  accepted_at timestamptz not null default now()
);
create index on consents (user_id, document);
