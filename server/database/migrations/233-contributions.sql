-- What people tell of an entity through an assistant, for its article. Taken back, it stays for its history alone.
create table atlas_contributions (
  id bigint generated always as identity primary key,
  entity_id bigint not null references knowledge_entities on delete cascade,
  tipo text not null check (tipo in ('definicion', 'conclusion', 'correccion')),
  texto text not null,
  created_by uuid references users on delete set null,
  created_at timestamptz not null default now(),
  retired_at timestamptz
);
create index on atlas_contributions (entity_id);
