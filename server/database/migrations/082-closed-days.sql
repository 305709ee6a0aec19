-- The day on which a task was closed, as it was where that happened: the moment alone may lie in the next one.
alter table tasks add column closed_on date;
