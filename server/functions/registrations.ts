/*
 * Stores what apps report about people, their devices and bare installs. Inserts that meet an
 * existing row do nothing, so an app may tell the same thing repeatedly. The platform and the push
 * registration both pass the time zone on to livesIn, which keeps it for the person and for the
 * session. The opening of an install needs no signed-in user, and is counted by the caller's
 * address instead.
 */
import { z } from 'zod';
import { countAttempt } from '../auth/attempts';
import { callerAddress } from '../auth/callerAddress';
import { databaseZone, isZone } from '../calendar/zones';
import type { Database } from '../database/database';
import { json, sql } from '../database/sql';
import { publicFunction, serverFunction } from '../frame';
import { isPrivateHost } from '../publicNetwork';
import { registerDevice } from '../reaching/devices';
import { refuse } from '../refusal';

const short = z.string().max(100);

/** Facts told once a person, or once a person and day; telling them again changes nothing. */
export const registrarOrigen = serverFunction({
  name: 'registrar-origen',
  input: z.object({ payload: z.record(z.string(), z.unknown()) }),
  async run({ db, user, input }) {
    await db.run(sql`
      insert into acquisitions (user_id, payload) values (${user.id}, ${json(input.payload)})
      on conflict do nothing`);
    return true;
  },
});

export const registrarPlataforma = serverFunction({
  name: 'registrar-plataforma',
  input: z.object({
    plataforma: short,
    version: short.nullish(),
    idioma: short.nullish(),
    timezone: short.nullish(),
  }),
  async run({ db, user, input }) {
    // The day is that of UTC, not of the person: 22:30 on the 12th in Buenos Aires is 01:30 UTC on
    // the 13th, and goes to the 13th.
    await db.run(sql`
      insert into platform_days (user_id, plataforma, day, version, idioma)
      values (${user.id}, ${input.plataforma}, (now() at time zone 'utc')::date, ${input.version}, ${input.idioma})
      on conflict do nothing`);
    // Runs also when the row was there already, so a zone that changes during the day still gets
    // through.
    await livesIn(db, user, input.timezone);
    return true;
  },
});

/**
 * The anchors make the whole key count: 20 to 200 letters, digits, underscores or hyphens, and
 * nothing around them.
 */
const pushKey = z.string().regex(/^[\w-]{20,200}$/);

/** Also tells where the person lives, and that alone from a device that takes no push messages. */
export const registerPushDevice = serverFunction({
  name: 'register-push-device',
  input: z.object({
    kind: z.enum(['fcm', 'web']).optional(),
    identity: z.string().min(1).max(2000).optional(),
    keys: z.object({ p256dh: pushKey, auth: pushKey }).nullish(),
    platform: short.default('web'),
    timezone: short.nullish(),
  }),
  async run({ db, user, input: { kind, identity, keys, platform, timezone } }) {
    // Stands before the early return, or a device without push messages would never get its zone
    // stored.
    await livesIn(db, user, timezone);
    if (!kind || !identity) return true;
    // Only 'web' needs both keys and an address that passes isPushService; an 'fcm' identity isn't
    // read as an address here.
    if (kind === 'web' && !(keys && isPushService(identity))) {
      return refuse(400, 'Este dispositivo no se puede registrar para recibir avisos.');
    }
    await registerDevice(db, user.sessionId, { kind, identity, keys, platform });
    return true;
  },
});

/** The server is going to post there. */
function isPushService(address: string): boolean {
  // URL.parse gives null for what is no URL instead of throwing, and the optional chaining turns
  // that into false.
  const url = URL.parse(address);
  return url?.protocol === 'https:' && !isPrivateHost(url);
}

/** The person's days begin and end there. What names no place changes nothing. */
async function livesIn(
  db: Database,
  { id, sessionId }: { id: string; sessionId: string },
  timezone: string | null | undefined,
) {
  if (!timezone || !isZone(timezone)) return;
  // Both updates store the name that databaseZone gives back, not the one that was sent.
  const zone = await databaseZone(db, timezone);
  await db.run(sql`update profiles set timezone = ${zone} where user_id = ${id}`);
  // The session also keeps when the zone was told, even if it is the same as before.
  await db.run(sql`
    update sessions set timezone = ${zone}, timezone_told_at = now() where id = ${sessionId}`);
}

export const registrarApertura = publicFunction({
  name: 'registrar-apertura',
  input: z.object({
    install_id: z.uuid(),
    plataforma: short.nullish(),
    app_version: short.nullish(),
    idioma: short.nullish(),
  }),
  transaction: false,
  async run({ db, request, input }) {
    // Comes before the insert, so that a caller who is over the limit writes no row.
    await countAttempt(db, ['openingFromAddress', callerAddress(request)]);
    await db.run(sql`
      insert into install_days (install_id, day, plataforma, app_version, idioma)
      values (${input.install_id}, (now() at time zone 'utc')::date, ${input.plataforma},
        ${input.app_version}, ${input.idioma})
      on conflict do nothing`);
    return true;
  },
});
