-- Errors that pages report about themselves, as they tell them: nobody has checked who sent which.
create table client_errors (
  id bigint generated always as identity primary key,
  message text not null,
  stack text,
  component_stack text,
  source text,
  url text,
  user_agent text,
  user_id uuid,
  workspace_id uuid,
  app_version text,
  extra json,
  created_at timestamptz not null default now()
);
