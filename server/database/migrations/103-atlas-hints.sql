-- Projects that somebody doesn't want to be taken for a part of another one.
create table dismissed_hierarchies (
  child_id bigint not null references knowledge_entities on delete cascade,
  parent_id bigint not null references knowledge_entities on delete cascade,
  primary key (child_id, parent_id)
);
create index on dismissed_hierarchies (parent_id);
