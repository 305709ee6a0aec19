-- Accounts at outside providers, and the one-time codes with which their sign-ins come back.

create table identities (
  provider text not null,
  subject text not null,
  user_id uuid not null references users on delete cascade,
  created_at timestamptz not null default now(),
  primary key (provider, subject)
);
create index on identities (user_id);

create table sign_in_codes (
  code_hash text primary key,
  user_id uuid not null references users on delete cascade,
  -- Only the browser that began the sign-in knows the text whose digest this is.
  code_challenge text not null,
  expires_at timestamptz not null
);
