-- Guests write on boards and in tasks, too: what they bring there by its address alone goes nowhere with it.
alter table named_files drop constraint named_files_item_type_check,
  add check (item_type in ('document', 'meeting', 'canvas', 'task'));
