-- Digests: reports on a period of a workspace.

create table reports (
  id bigint generated always as identity primary key,
  workspace_id uuid not null references workspaces on delete cascade,
  report_type text not null,
  -- The last day that it covers.
  report_date date not null,
  generated_at timestamptz not null default now(),
  -- Markdown.
  content text not null,
  graficos jsonb not null default '[]',
  word_count integer not null default 0
);
create index on reports (workspace_id, report_date desc);
