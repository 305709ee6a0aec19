-- Made by the week planner: time of the person who made it, and of nobody else who sees it.
alter table calendar_events add column planned boolean not null default false;
