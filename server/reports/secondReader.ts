import { z } from 'zod';
import { countAttempt } from '../auth/attempts';
import { seal, unseal } from '../auth/sealing';
import type { Database } from '../database/database';
import { sql } from '../database/sql';
import { type Letter, letter, type MailLanguage, mailLanguage } from '../mail/letters';
import { post } from '../mail/waiting';
import { Refusal } from '../refusal';
import type { Secrets } from '../secrets';
import type { Services } from '../services';

/**
 * A workspace's digests also go to a second address, which somebody else wrote down: nothing but one
 * question is sent there before its reader has said yes.
 */
export interface SecondReader {
  workspaceId: string;
  email: string;
}

const reader = z.object({ workspaceId: z.uuid(), email: z.string() });

/** What the link of a letter is for. */
export const WISHES = ['subscribe', 'unsubscribe'] as const;
export type Wish = (typeof WISHES)[number];

const sealed = (secrets: Secrets, wish: Wish, who: SecondReader) =>
  encodeURIComponent(seal(secrets, wish, JSON.stringify(who)));

/** Whom a link was mailed to, null where it isn't one of ours. */
export function readerOf(secrets: Secrets, wish: Wish, link: string): SecondReader | null {
  try {
    return reader.parse(JSON.parse(unseal(secrets, wish, link)));
  } catch {
    return null;
  }
}

/** The ways out that stand in each letter: for its reader, and for the mail program's own button. */
export function waysOut({ secrets, settings }: Services, who: SecondReader) {
  const link = sealed(secrets, 'unsubscribe', who);
  return {
    page: `${settings.publicUrl}/baja?t=${link}`,
    headers: {
      'List-Unsubscribe': `<${settings.publicUrl}/functions/v1/cancel-digest-mail?t=${link}>`,
      'List-Unsubscribe-Post': 'List-Unsubscribe=One-Click',
    },
  };
}

export async function wantsDigests(
  db: Database,
  { workspaceId, email }: SecondReader,
): Promise<boolean> {
  const yes = await db.maybe(sql`
    select 1 from digest_readers
    where workspace_id = ${workspaceId} and email = ${email} and answer = 'yes'`);
  return yes !== null;
}

/** Asks once, in the server's own words alone: they go to somebody who may know nobody here. */
export async function ask(services: Services, who: SecondReader, askedBy: string): Promise<void> {
  const { db, secrets, settings } = services;
  const { workspaceId, email } = who;
  const isNew = await db.run(sql`
    insert into digest_readers (workspace_id, email) values (${workspaceId}, ${email})
    on conflict do nothing`);
  if (!isNew) return;
  try {
    await countAttempt(db, ['mailToStrangers', askedBy], ['mailToStranger', email]);
    const by = await db.one<{ email: string; language: string | null }>(sql`
      select email, language_of(id) as language from users where id = ${askedBy}`);
    const page = `${settings.publicUrl}/baja?t=${sealed(secrets, 'subscribe', who)}`;
    await post(services, letter(email, question(by.email)[mailLanguage(by.language)], page));
  } catch (error) {
    // Too many for today: asked again when the next digest is due.
    await db.run(sql`
      delete from digest_readers where workspace_id = ${workspaceId} and email = ${email}`);
    if (!(error instanceof Refusal)) throw error;
  }
}

export async function answer(
  db: Database,
  { workspaceId, email }: SecondReader,
  wish: Wish,
): Promise<void> {
  await db.run(sql`
    update digest_readers set answer = ${wish === 'subscribe' ? 'yes' : 'no'}
    where workspace_id = ${workspaceId} and email = ${email}`);
  if (wish === 'subscribe') return;
  await db.run(sql`
    update workspaces set settings = settings || '{"momentum_extra_email": null}'
    where id = ${workspaceId} and settings ->> 'momentum_extra_email' = ${email}`);
}

const question = (from: string): Record<MailLanguage, Letter> => ({
  es: {
    subject: '¿Querés recibir estos digests?',
    lines: [
      `${from} quiere que recibas por mail los digests de su espacio de trabajo en Quorvanelle: un resumen de lo que pasó en cada período.`,
      'Sólo te llegan si decís que sí.',
    ],
    action: 'Elegir si los quiero',
    note: 'Si no los querés, no hace falta que hagas nada: no te vamos a escribir de nuevo por esto.',
  },
  en: {
    subject: 'Do you want to get these digests?',
    lines: [
      `${from} wants you to get the digests of their workspace in Quorvanelle by email: a summary of what happened in each period.`,
      'They only reach you if you say yes.',
    ],
    action: 'Choose whether I want them',
    note: "If you don't want them, there is nothing to do: we won't write to you again about this.",
  },
});
