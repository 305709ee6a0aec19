import { randomUUID } from 'node:crypto';
import type { Permission } from '../../src/records/sharing';
import { countAttempt } from '../auth/attempts';
import type { Person } from '../auth/identify';
import type { Database } from '../database/database';
import { sql } from '../database/sql';
import { letter, mailLanguage } from '../mail/letters';
import { Refusal } from '../refusal';
import type { Services } from '../services';
import { joinedTeam, linkedPerson, type News, shared } from './letters';
import { isPlaced } from './places';
import { isAbout, type Thing, withThing } from './things';

/** What is told of a thing that arrives: the event with its fields, and where its letter leads. */
const arrivals = {
  document: {
    event: 'doc-shared',
    fields: ({ id, name }: Thing) => ({ name, document_id: Number(id) }),
    page: ({ id }: Thing) => `shared_doc=${id}`,
  },
  meeting: {
    event: 'recap-shared',
    fields: ({ id, name }: Thing) => ({ name, meeting_id: Number(id) }),
    page: ({ id }: Thing) => `shared_recap=${id}`,
  },
  board: {
    event: 'board-shared',
    fields: ({ id, name }: Thing) => ({ nombre: name, board_id: id }),
    page: () => PENDING,
  },
} as const;

const PENDING = 'teams=pendientes';

interface Receiver {
  id: string;
  email: string;
  language: string | null;
  wants_mail: boolean;
}

const receivers = sql`
  select users.id, users.email, language,
    coalesce(preferences #>> '{notification_prefs,shares}', 'true') <> 'false' as wants_mail
  from users left join profiles on user_id = users.id`;

/** Says something to every open page of a person. The id tells the same news from other news. */
export function tell(services: Services, userId: string, event: string, fields: object): void {
  services.channels.broadcast(`user-notify-${userId}`, event, { id: randomUUID(), ...fields });
}

/** Their pages count anew: something they had is gone, or they may do something else with it. */
export function tellChanged(services: Services, userIds: readonly string[]): void {
  for (const id of userIds) tell(services, id, 'shares-changed', {});
}

/** What follows once everything is committed. A letter that can't leave keeps nobody from sharing. */
type Telling = () => Promise<void>;

/**
 * Something reaches these people now. Whoever has it already, as a member of its workspace, placed among
 * their own or from `before`, hears of no gift.
 */
export async function arrival(
  db: Database,
  services: Services,
  by: Person,
  thing: Thing,
  userIds: readonly string[],
  before: readonly string[],
): Promise<Telling> {
  const people = await db.many<Receiver & { permission: Permission; has_it: boolean }>(sql`
    select receivers.*, permission, has_it
    from (${receivers}) receivers
    join (
      select user_id, min(permission) as permission,
        bool_or(lands_in is not null or ${isPlaced} or exists (
          select from workspace_members members
          where members.workspace_id = ${thing.workspace_id} and members.user_id = access.user_id
        )) as has_it
      from item_access access where ${isAbout(thing)} and user_id = any(${userIds}::uuid[])
      group by user_id) reached on reached.user_id = receivers.id`);
  const { event, fields, page } = arrivals[thing.recurso];
  const news = shared(await nameOf(db, by), thing.recurso, thing.name);
  return async () => {
    for (const { has_it, permission, ...person } of people) {
      if (has_it || before.includes(person.id)) {
        tellChanged(services, [person.id]);
        continue;
      }
      tell(services, person.id, event, { ...fields(thing), permission });
      await write(services, by, person, news, page(thing)).catch(unlessTooMany);
    }
  };
}

/**
 * One word for everything that waits for a new member of a team, null where nothing does: they were
 * there before, or it has nothing yet.
 */
export async function welcome(
  db: Database,
  services: Services,
  by: Person,
  teamId: string,
  userId: string,
): Promise<Telling | null> {
  const waiting = await db.maybe<{ nombre: string }>(sql`
    select nombre from item_access access ${withThing('access')} join teams on teams.id = team_id
    where team_id = ${teamId} and user_id = ${userId} and not ${isPlaced} and not exists (
      select from workspace_members members
      where members.workspace_id = thing.workspace_id and members.user_id = ${userId})
    limit 1`);
  if (!waiting) return null;
  const person = await receiver(db, userId);
  const news = joinedTeam(await nameOf(db, by), waiting.nombre);
  return async () => {
    const { subject: titulo, lines } = news(mailLanguage(person.language));
    tell(services, userId, 'team-joined', { aviso: { titulo, cuerpo: lines.join(' ') } });
    await write(services, by, person, news, PENDING).catch(unlessTooMany);
  };
}

/** Somebody was tied to a person of an atlas, and has to say yes. */
export async function linkInvitation(
  db: Database,
  services: Services,
  by: Person,
  userId: string,
  name: string,
): Promise<Telling> {
  const person = await receiver(db, userId);
  const news = linkedPerson(await nameOf(db, by), name);
  return async () => {
    tell(services, userId, 'link-invite', { name });
    await write(services, by, person, news, PENDING).catch(unlessTooMany);
  };
}

/** Says it again to somebody who hasn't answered yet; too often is refused. */
export async function remind(
  services: Services,
  by: Person,
  userId: string,
  thing: Thing | { recurso: 'atlas'; name: string },
): Promise<void> {
  const { db } = services;
  const person = await receiver(db, userId);
  const from = await nameOf(db, by);
  if (thing.recurso === 'atlas') {
    await write(services, by, person, linkedPerson(from, thing.name), PENDING);
    tell(services, userId, 'link-invite', { name: thing.name });
    return;
  }
  const { event, fields, page } = arrivals[thing.recurso];
  await write(services, by, person, shared(from, thing.recurso, thing.name), page(thing));
  tell(services, userId, event, fields(thing));
}

/** Needs the database outside of any transaction, as everything does that counts attempts. */
async function write(
  { db, mailer, settings }: Services,
  by: Person,
  { email, language, wants_mail }: Receiver,
  news: News,
  page: string,
): Promise<void> {
  await countAttempt(db, ['mailFromAccount', by.id], ['mailToAcquaintance', `${by.id}:${email}`]);
  if (!wants_mail) return;
  const known = mailLanguage(language);
  await mailer.send(letter(email, news(known), `${settings.publicUrl}/workspace?${page}`));
}

function unlessTooMany(error: unknown): void {
  if (!(error instanceof Refusal)) console.error('[sharing]', error);
}

const receiver = (db: Database, userId: string) =>
  db.one<Receiver>(sql`select * from (${receivers}) receivers where id = ${userId}`);

/** What a person calls themselves, before those they share with. */
async function nameOf(db: Database, { id, email }: Person): Promise<string> {
  const profile = await db.maybe<{ full_name: string | null }>(
    sql`select full_name from profiles where user_id = ${id}`,
  );
  return profile?.full_name?.trim() || email;
}
