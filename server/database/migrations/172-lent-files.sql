-- Files that more than one workspace shows, since a part of what showed them was moved to another one.
-- stored_objects names the workspace that keeps the file; these see it too.
create table lent_files (
  bucket text not null default 'editor-assets',
  path text not null,
  workspace_id uuid not null references workspaces on delete cascade,
  primary key (path, workspace_id),
  foreign key (bucket, path) references stored_objects on delete cascade
);
create index on lent_files (workspace_id);

insert into lent_files (path, workspace_id)
select path, home.id from stored_objects
join workspaces home on home.id::text = split_part(path, '/', 1) and home.id <> workspace_id
where bucket = 'editor-assets' and exists (
  select from document_files where workspace_id = home.id and path in (file_path, cropped_path)
  union all
  select from document_references join documents on documents.id = document_id
  where workspace_id = home.id and kind = 'url' and target like '%/' || path);
