-- What was tied to an entity when it became one with another, under the name that it had: if the two turn out to be
-- two after all, each gets its own back.
create table merged_ties (
  entity_id bigint not null references knowledge_entities on delete cascade,
  name_key text not null,
  -- The table that ties them, or 'tasks' for the tasks in its charge.
  links text not null,
  item_id bigint not null,
  -- The other one had it, too.
  was_shared boolean not null,
  primary key (entity_id, name_key, links, item_id)
);
