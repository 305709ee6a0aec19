-- Files whose entry in the list was deleted while a text still showed them. They go with the last such text.
alter table stored_objects add column unlisted boolean not null default false;
