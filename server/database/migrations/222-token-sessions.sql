-- What a session is shown of a text is remembered under it, so a personal token has one of its own. Nothing but the
-- token opens it.
alter table sessions
  drop constraint sessions_kind_check,
  add constraint sessions_kind_check check (kind in ('app', 'handover', 'client', 'token'));
alter table api_tokens add column session_id uuid;
update api_tokens set session_id = gen_random_uuid();
insert into sessions (id, user_id, kind) select session_id, user_id, 'token' from api_tokens;
alter table api_tokens
  alter column session_id set not null,
  add constraint api_tokens_session_id_fkey foreign key (session_id) references sessions on delete cascade;
create index on api_tokens (session_id);
