-- What several people edit at once: the shared state beside the stored text.
create table coedited_states (
  entity_type text not null
    check (entity_type in ('document', 'meeting', 'meeting_usernotes', 'meeting_transcription')),
  entity_id bigint not null,
  workspace_id uuid not null references workspaces on delete cascade,
  state bytea,
  saved_at timestamptz,
  -- Until then one client alone may fill the shared state from the stored text.
  claimed_until timestamptz,
  primary key (entity_type, entity_id)
);
