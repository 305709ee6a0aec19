-- The pictures of screenshots stayed behind when their clips went to another workspace. `image_url` names only files
-- of the workspace that a clip was kept in, so that whoever sees the clip may see them.
insert into lent_files (path, workspace_id)
select distinct path, clip.workspace_id
from web_clips clip join stored_objects on bucket = 'editor-assets'
  and path = substring(image_url from 'editor-assets/([0-9a-f-]{36}/[0-9a-f-]{36}\.[a-z0-9]{1,10})')
where coalesce(stored_objects.workspace_id::text, split_part(path, '/', 1)) <> clip.workspace_id::text
on conflict do nothing;
