import type { Device } from '../../records/device';
import { authFetch } from '../caller';
import { apiConfig } from '../config';
import { storedAccessToken } from '../tokens';
import { callForData, changeForData } from './request';

const NAME = 'manage-bluetooth-devices';

/** Whoever has no session is told so, and nothing is sent. */
function token(): string {
  const stored = storedAccessToken();
  if (!stored) throw new Error('No authentication token found. Please log in first.');
  return stored;
}

/** The devices that the person has set up. */
export const deviceApi = {
  getDevices: async () => (await callForData(NAME, {}, token(), 'GET')) as Device[],

  createDevice: async (macAddress: string, alias: string, wifiSsid: string | null = null) =>
    changeForData(NAME, { mac_address: macAddress, alias, wifi_ssid: wifiSsid }, token()),

  updateDevice: async (id: string, { alias, wifiSsid }: { alias?: string; wifiSsid?: string }) =>
    changeForData(NAME, { id, alias, wifi_ssid: wifiSsid }, token(), 'PUT'),

  async deleteDevice(id: string): Promise<true> {
    await changeForData(NAME, { id }, token(), 'DELETE');
    return true;
  },
};

/** What is known of a device, as text for people to read. */
export async function readDeviceInfo(macAddress: string): Promise<string> {
  const url = `${apiConfig.BASE_URL}/device-info?mac=${encodeURIComponent(macAddress)}`;
  return (await authFetch(url, token())).text();
}
