-- When a text ceased to show a file that it had named. Whoever came later doesn't bring it back by its address.
alter table named_files add column gone_at timestamptz;

update named_files set gone_at = now()
where item_type = 'document' and not exists (
  select from document_references
  where document_id = item_id and kind = 'url' and strpos(target, path) > 0);
update named_files set gone_at = now()
where item_type = 'meeting' and not exists (
  select from meetings
  where id = item_id and strpos(concat(notes, ' ', user_notes, ' ', summary), path) > 0);
