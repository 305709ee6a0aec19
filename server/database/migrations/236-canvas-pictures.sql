-- The pictures on boards. Scenes that were saved earlier hold theirs, until they are saved again.
create table canvas_pictures (
  canvas_id bigint not null references canvases on delete cascade,
  -- The drawing component's own name for it.
  key text not null,
  picture json not null,
  primary key (canvas_id, key)
);
