-- The atlas entities of tasks and decisions as links: an entity renamed, merged or deleted is so everywhere.

alter table tasks drop column entity_ids, drop column related_entities;
alter table definitions drop column entity_ids, drop column related_entities;
drop function related_entity_ids;

create table task_entities (
  task_id bigint not null references tasks on delete cascade,
  entity_id bigint not null,
  primary key (task_id, entity_id)
);
create index on task_entities (entity_id);

create table definition_entities (
  definition_id bigint not null references definitions on delete cascade,
  entity_id bigint not null,
  primary key (definition_id, entity_id)
);
create index on definition_entities (entity_id);

-- What ties a task to an outside tool, by the names that `related_entities` carries it under.
alter table tasks add column outside jsonb not null default '{}';
