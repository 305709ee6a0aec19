-- What a deleted recap or document is looked for in: a whole workspace takes thousands of them along.
create index on tasks (source_meeting_id);
create index on web_clips (suggested_document_id);
