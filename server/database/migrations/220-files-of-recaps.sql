-- Recaps that were created with their texts, or merged out of others, didn't note which files those name.
insert into named_files (item_type, item_id, path, is_shown)
select distinct 'meeting', id, match[1], true
from (select id, concat(notes, user_notes, summary) as texts from meetings) written,
  regexp_matches(texts, 'editor-assets/([0-9a-f-]{36}/[0-9a-f-]{36}\.[a-z0-9]{1,10})', 'g') as match
where strpos(texts, 'editor-assets/') > 0
on conflict do nothing;
