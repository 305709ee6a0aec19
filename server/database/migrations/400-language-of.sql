-- What somebody reads: the language that they chose, else that of the page that they used last.
create function language_of(person uuid) returns text language sql stable as $$
  select coalesce(
    (select language from profiles where user_id = person),
    (select idioma from platform_days where user_id = person and idioma is not null order by day desc limit 1))
$$;
