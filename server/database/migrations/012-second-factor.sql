-- A second factor at sign-in: an authenticator's codes, or a recovery code where the telephone is gone.

create table factors (
  id uuid primary key default gen_random_uuid(),
  user_id uuid not null unique references users on delete cascade,
  sealed_secret text not null,
  confirmed_at timestamptz,
  -- The time step of the last code that was accepted: none works twice.
  last_step bigint not null default 0,
  created_at timestamptz not null default now()
);

create table recovery_codes (
  user_id uuid not null references users on delete cascade,
  code_hash text not null,
  primary key (user_id, code_hash)
);

-- Somebody who has shown the first factor and not yet the second.
create table sign_in_tickets (
  ticket_hash text primary key,
  user_id uuid not null references users on delete cascade,
  tries_left integer not null default 5,
  expires_at timestamptz not null default now() + interval '10 minutes'
);
