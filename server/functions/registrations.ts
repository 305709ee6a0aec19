import { z } from 'zod';
import { countAttempt } from '../auth/attempts';
import { callerAddress } from '../auth/callerAddress';
import { json, sql } from '../database/sql';
import { publicFunction, serverFunction } from '../frame';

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
    await db.run(sql`
      insert into platform_days (user_id, plataforma, day, version, idioma)
      values (${user.id}, ${input.plataforma}, (now() at time zone 'utc')::date, ${input.version}, ${input.idioma})
      on conflict do nothing`);
    // The person's days begin and end there.
    await db.run(sql`
      update profiles set timezone = ${input.timezone}
      where user_id = ${user.id} and today_in(${input.timezone}) is not null`);
    return true;
  },
});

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
    await countAttempt(db, ['openingFromAddress', callerAddress(request)]);
    await db.run(sql`
      insert into install_days (install_id, day, plataforma, app_version, idioma)
      values (${input.install_id}, (now() at time zone 'utc')::date, ${input.plataforma},
        ${input.app_version}, ${input.idioma})
      on conflict do nothing`);
    return true;
  },
});
