-- Only people of the atlas may be somebody with an account, and members have one of their own. What became one with
-- such a person took the account along, whatever it was.
update knowledge_entities
set linked_email = null, linked_user_id = null, link_status = null, link_permission = null,
  link_workspace_id = null, linked_by = null, linked_at = null
where linked_email is not null and (type <> 'person' or exists (
  select from workspace_members member
  where member.workspace_id = knowledge_entities.workspace_id and member.user_id = self_of));
