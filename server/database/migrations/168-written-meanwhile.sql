-- The notes of those days as they were when a recording began: what has come since was written during the meeting.
create table meeting_notes_before (
  meeting_id bigint not null references meetings on delete cascade,
  note_date date not null,
  content text not null,
  primary key (meeting_id, note_date)
);
