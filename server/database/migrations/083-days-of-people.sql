-- The day that it is somewhere; null where nobody knows that place.
create function today_in(zone text) returns date language plpgsql stable as $$
begin
  return (now() at time zone zone)::date;
exception when invalid_parameter_value then
  return null;
end $$;
