-- Each reading of a task asks whether it also lives elsewhere.
create index on tool_tasks (task_id);
