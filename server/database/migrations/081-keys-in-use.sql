-- By this a server knows whether its keys are those that the database was used with. It opens nothing.
create table keys_in_use (
  single boolean primary key default true check (single),
  mark text not null
);
