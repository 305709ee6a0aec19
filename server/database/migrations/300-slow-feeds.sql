-- A calendar at an address that took too long to read, how often in a row, and until when it isn't read again.
alter table calendar_accounts add column overruns integer not null default 0;
alter table calendar_accounts add column rests_until timestamptz;
