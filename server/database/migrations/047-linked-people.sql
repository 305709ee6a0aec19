-- Somebody who accepted being a person of an atlas gets the documents filed under that person.

-- Where they placed those among their own.
create table linked_document_places (
  document_id bigint not null references documents on delete cascade,
  user_id uuid not null references users on delete cascade,
  workspace_id uuid references workspaces on delete set null,
  parent_document_id bigint references documents on delete set null,
  "order" double precision not null default 0,
  primary key (document_id, user_id)
);

-- Every way in which a document reaches people from outside its workspace.
create view document_shares as
  select document_id, user_id, permission, include_tree, workspace_id, parent_document_id, "order"
    from document_collaborators
  union all
  (select distinct on (filed.document_id, linked_user_id)
      filed.document_id, linked_user_id, link_permission, false,
      coalesce(place.workspace_id, link_workspace_id), place.parent_document_id,
      coalesce(place."order", 0)
    from document_entities filed
    join knowledge_entities on id = entity_id and link_status = 'accepted' and deleted_at is null
    left join linked_document_places place
      on place.document_id = filed.document_id and place.user_id = linked_user_id
    where not exists (
      select 1 from document_collaborators direct
      where direct.document_id = filed.document_id and direct.user_id = linked_user_id)
    -- Who is several people in that atlas has the widest of their rights.
    order by filed.document_id, linked_user_id, link_permission = 'edit' desc);
