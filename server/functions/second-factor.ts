import { z } from 'zod';
import { countAttempt, forgiveAttempt, type Subject } from '../auth/attempts';
import { passwordInput } from '../auth/input';
import { hashOf } from '../auth/oneTime';
import { confirmPassword, hasPassword } from '../auth/ownership';
import { acceptCode, acceptTotp, enrolFactor, renewRecoveryCodes } from '../auth/secondFactor';
import { type Account, openSession } from '../auth/sessions';
import type { Database } from '../database/database';
import { sql } from '../database/sql';
import { type PersonCall, publicFunction, serverFunction, topLevel } from '../frame';
import { refuse } from '../refusal';
import type { Services } from '../services';

const code = z.string().max(100);

/** The second step of a sign-in. A wrong code is counted whatever becomes of the request. */
export const authMfaVerify = publicFunction({
  name: 'auth-mfa-verify',
  transaction: false,
  input: z.object({ ticket: z.string(), codigo: code }),
  async run({ db, services, input }) {
    const ticketHash = hashOf(input.ticket);
    const ticket = await db.maybe<Account & { tries_left: number }>(sql`
      update sign_in_tickets set tries_left = tries_left - 1 from users
      where users.id = user_id and ticket_hash = ${ticketHash} and tries_left > 0 and expires_at > now()
      returning users.id, users.email, tries_left`);
    if (!ticket) {
      return refuse(403, 'El ingreso venció. Volvé a empezar.', 'ticket_expired', {
        intentos_restantes: 0,
      });
    }
    const subject: Subject = ['codeOfAccount', ticket.id];
    await countAttempt(db, subject);
    const session = await db.transaction(async (inside) => {
      if (!(await acceptCode(services, inside, ticket.id, input.codigo))) return null;
      await inside.run(sql`delete from sign_in_tickets where ticket_hash = ${ticketHash}`);
      return openSession(services, inside, ticket);
    });
    if (!session) {
      return refuse(403, 'Código incorrecto', 'wrong_code', {
        intentos_restantes: ticket.tries_left,
      });
    }
    await forgiveAttempt(db, subject);
    return topLevel({ ...session });
  },
});

const action = z.discriminatedUnion('accion', [
  z.object({ accion: z.literal('listar') }),
  z.object({ accion: z.literal('alta') }),
  z.object({ accion: z.literal('confirmar'), factor_id: z.uuid(), codigo: code }),
  z.object({ accion: z.literal('regenerar_codigos'), password: passwordInput }),
  z.object({ accion: z.literal('baja'), factor_id: z.uuid(), password: passwordInput }),
]);

/** A person's own second factor, in the account settings. */
export const authMfa = serverFunction({
  name: 'auth-mfa',
  transaction: false,
  input: action,
  async run(call) {
    const { db, services, user, input } = call;
    switch (input.accion) {
      case 'listar':
        return factorsOf(db, user.id);
      case 'alta': {
        const { id, address, secret } = await enrolFactor(services, db, user);
        const { toDataURL } = await import('qrcode');
        return { factor_id: id, qr: await toDataURL(address, { width: 360 }), secreto: secret };
      }
      case 'confirmar':
        return { codigos_recuperacion: await activate(call, input.factor_id, input.codigo) };
      case 'regenerar_codigos':
        await proveOwnership(services, db, user, input.password);
        return {
          codigos_recuperacion: await db.transaction((inside) =>
            renewRecoveryCodes(inside, user.id),
          ),
        };
      case 'baja':
        await proveOwnership(services, db, user, input.password);
        return db.transaction((inside) => removeFactor(inside, user.id, input.factor_id));
    }
  },
});

async function factorsOf(db: Database, userId: string) {
  const factors = await db.many<{ id: string; estado: string; created_at: string }>(sql`
    select id, case when confirmed_at is null then 'unverified' else 'verified' end as estado, created_at
    from factors where user_id = ${userId}`);
  const { unused } = await db.one<{ unused: number }>(
    sql`select count(*) as unused from recovery_codes where user_id = ${userId}`,
  );
  return {
    activo: factors.some(({ estado }) => estado === 'verified'),
    factores: factors,
    codigos_restantes: unused,
  };
}

async function activate(
  { services, db, user }: PersonCall<unknown>,
  factorId: string,
  typed: string,
): Promise<string[]> {
  const subject: Subject = ['codeOfAccount', user.id];
  await countAttempt(db, subject);
  const codes = await db.transaction(async (inside) => {
    if (!(await acceptTotp(services, inside, user.id, typed.trim()))) return null;
    const confirmed = await inside.run(sql`
      update factors set confirmed_at = now()
      where id = ${factorId} and user_id = ${user.id} and confirmed_at is null`);
    if (!confirmed) return refuse(409, 'Este código QR ya no sirve. Empezá de nuevo.');
    return renewRecoveryCodes(inside, user.id);
  });
  if (!codes) return refuse(403, 'Código incorrecto', 'wrong_code');
  await forgiveAttempt(db, subject);
  return codes;
}

async function removeFactor(db: Database, userId: string, factorId: string): Promise<void> {
  const removed = await db.run(
    sql`delete from factors where id = ${factorId} and user_id = ${userId}`,
  );
  if (!removed) refuse(404, 'Esa verificación ya no está activa.');
  await db.run(sql`delete from recovery_codes where user_id = ${userId}`);
}

/** An account that came by a provider has no password to ask for: there a code of the factor itself stands in. */
async function proveOwnership(
  services: Services,
  db: Database,
  user: Account,
  typed: string,
): Promise<void> {
  if (await hasPassword(db, user.id)) return confirmPassword(db, user, typed);
  const subject: Subject = ['codeOfAccount', user.id];
  await countAttempt(db, subject);
  if (!(await acceptCode(services, db, user.id, typed))) {
    refuse(403, 'Tu cuenta no tiene contraseña: escribí un código de tu app de autenticación.');
  }
  await forgiveAttempt(db, subject);
}
