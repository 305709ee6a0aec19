import { z } from 'zod';
import type { Device } from '../../src/records/device';
import { assignments, sql } from '../database/sql';
import { serverFunction } from '../frame';
import { refuse } from '../refusal';

const fields = sql`id::text as id, mac_address, alias, wifi_ssid, created_at`;
const text = z.string().max(200);
const ofDevice = z.object({ id: z.string().regex(/^\d{1,15}$/) });

export const getDevices = serverFunction({
  name: 'manage-bluetooth-devices',
  method: 'GET',
  input: z.object({}),
  run: ({ db, user }) =>
    db.many<Device>(sql`
      select ${fields} from bluetooth_devices where user_id = ${user.id} order by created_at, id`),
});

export const createDevice = serverFunction({
  name: 'manage-bluetooth-devices',
  input: z.object({ mac_address: text.min(1), alias: text, wifi_ssid: text.nullish() }),
  run: ({ db, user, input: { mac_address: mac, alias, wifi_ssid: ssid = null } }) =>
    db.one<Device>(sql`
      insert into bluetooth_devices (user_id, mac_address, alias, wifi_ssid)
      values (${user.id}, ${mac}, ${alias}, ${ssid})
      on conflict (user_id, mac_address)
      do update set alias = excluded.alias, wifi_ssid = excluded.wifi_ssid, created_at = now()
      returning ${fields}`),
});

export const updateDevice = serverFunction({
  name: 'manage-bluetooth-devices',
  method: 'PUT',
  input: ofDevice.extend({ alias: text.optional(), wifi_ssid: text.nullish() }),
  async run({ db, user, input: { id, ...changes } }) {
    const device = await db.maybe<Device>(sql`
      update bluetooth_devices set ${assignments({ ...changes, user_id: user.id })}
      where id = ${id}::bigint and user_id = ${user.id} returning ${fields}`);
    return device ?? refuse(404, 'Ese dispositivo ya no está.');
  },
});

export const deleteDevice = serverFunction({
  name: 'manage-bluetooth-devices',
  method: 'DELETE',
  input: ofDevice,
  async run({ db, user, input: { id } }) {
    const gone = await db.ids(sql`
      delete from bluetooth_devices where id = ${id}::bigint and user_id = ${user.id} returning id`);
    if (gone.length === 0) refuse(404, 'Ese dispositivo ya no está.');
  },
});

/** As plain text, which the page shows as it comes. */
export const deviceInfo = serverFunction({
  name: 'device-info',
  method: 'GET',
  input: z.object({ mac: text }),
  async run({ db, user, input: { mac } }) {
    const device = await db.maybe<Device>(sql`
      select ${fields} from bluetooth_devices
      where user_id = ${user.id} and mac_address = ${mac}`);
    const lines = device
      ? Object.entries({ ...device, created_at: new Date(device.created_at).toISOString() })
      : [['error', 'not_found']];
    return new Response(lines.map(([name, value]) => `${name}=${value ?? ''}`).join('\n'), {
      headers: { 'content-type': 'text/plain; charset=utf-8' },
    });
  },
});
