-- What people have put on their network. Setting one up again renews it.
create table bluetooth_devices (
  id bigint generated always as identity primary key,
  user_id uuid not null references users on delete cascade,
  mac_address text not null,
  alias text not null,
  wifi_ssid text,
  created_at timestamptz not null default now(),
  unique (user_id, mac_address)
);
