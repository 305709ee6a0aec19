-- Up to when people have been told of the events that are about to begin.
create table told_events (until timestamptz not null default now());
insert into told_events default values;
