-- Where mail becomes clips of a workspace. Whoever knows the secret in the address can put some there.
create table clip_mail_addresses (
  workspace_id uuid primary key references workspaces on delete cascade,
  secret text not null unique
);
