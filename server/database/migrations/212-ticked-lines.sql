-- Whether the line was ticked off or struck through in the text when it was last read: only a change of that
-- says anything new about the line, which may be done or opened again elsewhere.
alter table note_lines add column ticked boolean not null default false;
