/** A device that somebody put on their network by Bluetooth. */
export type Device = {
  id: string;
  mac_address: string;
  alias: string;
  name?: string;
  wifi_ssid: string | null;
  created_at: string;
};
