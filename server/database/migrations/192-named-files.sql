-- The stored files that a text named at some time, and whether it shows them to its guests. Whoever was given
-- a text to write in opens no file by writing its address there.
create table named_files (
  item_type text not null check (item_type in ('document', 'meeting')),
  item_id bigint not null,
  path text not null,
  is_shown boolean not null,
  primary key (item_type, item_id, path)
);
create index on named_files (path);

insert into named_files
select distinct 'document', document_id, match[1], true
from document_references,
  regexp_matches(target, '([0-9a-f-]{36}/[0-9a-f-]{36}\.[a-z0-9]{1,10})$') as match
where kind = 'url'
union all
select distinct 'meeting', id, match[1], true
from meetings, regexp_matches(
  concat(notes, user_notes, summary),
  'editor-assets/([0-9a-f-]{36}/[0-9a-f-]{36}\.[a-z0-9]{1,10})', 'g') as match;
