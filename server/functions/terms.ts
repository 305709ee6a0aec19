import { z } from 'zod';
import { sql } from '../database/sql';
import { serverFunction } from '../frame';

/** Whether the person still has to accept the terms. Accepting any version of them once is enough. */
export const consultarConsentimiento = serverFunction({
  name: 'registrar-consentimiento',
  method: 'GET',
  input: z.object({}),
  async run({ db, user }) {
    const accepted = await db.maybe(sql`
      select 1 from consents where user_id = ${user.id} and document = 'terminos'`);
    return { terminos: { requeridos: !accepted } };
  },
});

export const registrarConsentimiento = serverFunction({
  name: 'registrar-consentimiento',
  input: z.object({
    documento: z.string().min(1).max(50),
    version: z.string().min(1).max(50),
    origen: z.string().max(200).nullish(),
  }),
  async run({ db, user, input }) {
    await db.run(sql`
      insert into consents (user_id, document, version, origin)
      values (${user.id}, ${input.documento}, ${input.version}, ${input.origen})`);
  },
});
