-- The second of its recording up to which a transcript has the words, so that none is added twice.
alter table meetings add column heard_until double precision not null default -1;
