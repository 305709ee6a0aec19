-- A person may write in a day on one device while another one, further east, is past it.
alter table sessions add column timezone text, add column timezone_told_at timestamptz;
