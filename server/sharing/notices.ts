import type { Permission } from '../../src/records/sharing';
import { countAttempt, type Subject } from '../auth/attempts';
import type { Person } from '../auth/identify';
import type { Database } from '../database/database';
import { sql } from '../database/sql';
import { letter, mailLanguage } from '../mail/letters';
import { post } from '../mail/waiting';
import { type News as Reaching, reach } from '../reaching/reach';
import { tell } from '../reaching/tell';
import { Refusal } from '../refusal';
import type { Services } from '../services';
import { joinedTeam, linkedPerson, type News, shared, sharedMore } from './letters';
import { isPlaced } from './places';
import { hasAnyway } from './received';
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
const INVITED = { kind: 'link-invite', query: PENDING } as const;

interface Receiver {
  id: string;
  email: string;
  language: string | null;
  wants_mail: boolean;
}

const receivers = sql`
  select users.id, users.email, language_of(users.id) as language,
    coalesce(preferences #>> '{notification_prefs,shares}', 'true') <> 'false' as wants_mail
  from users left join profiles on user_id = users.id`;

/**
 * Their pages count anew, and their open channels are looked at: something they had is gone, or they may
 * do something else with it.
 */
export function tellChanged(services: Services, userIds: readonly string[]): void {
  for (const id of userIds) tell(services, id, 'shares-changed', {});
}

/** What follows once everything is committed. A letter that can't leave keeps nobody from sharing. */
type Telling = () => Promise<void>;

/**
 * Something reaches these people now. Whoever has it already, as a member of its workspace or from `before`,
 * hears of no gift.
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
        bool_or(lands_in is not null
          or ${hasAnyway(sql`access`, sql`access.user_id`, thing.workspace_id)}) as has_it
      from item_access access where ${isAbout(thing)} and user_id = any(${userIds}::uuid[])
      group by user_id) reached on reached.user_id = receivers.id`);
  const { event, fields, page } = arrivals[thing.recurso];
  const de = await nameOf(db, by);
  const news = shared(de, thing.recurso, thing.name);
  return async () => {
    const hears = ({ has_it, id }: (typeof people)[number]) => !has_it && !before.includes(id);
    tellChanged(
      services,
      people.filter((person) => !hears(person)).map(({ id }) => id),
    );
    await Promise.all(
      people.filter(hears).map(({ permission, ...person }) => {
        const told = {
          kind: event,
          fields: { ...fields(thing), permission, de },
          query: page(thing),
        };
        return inform(services, by, person, news, told);
      }),
    );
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
    where team_id = ${teamId} and user_id = ${userId} and not ${isPlaced}
      and not ${hasAnyway(sql`access`, userId, sql`thing.workspace_id`)}
    limit 1`);
  if (!waiting) return null;
  const person = await receiver(db, userId);
  const news = joinedTeam(await nameOf(db, by), waiting.nombre);
  return () => inform(services, by, person, news, { kind: 'team-joined', query: PENDING });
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
  return () => inform(services, by, person, news, { ...INVITED, fields: { name } });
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
  const [news, told] =
    thing.recurso === 'atlas'
      ? [linkedPerson(from, thing.name), { ...INVITED, fields: { name: thing.name } }]
      : [shared(from, thing.recurso, thing.name), await toldOf(db, thing, userId, from)];
  await write(services, by, person, news, told.query);
  services.background.run('sharing', () => announce(services, userId, news, told));
}

async function toldOf(db: Database, thing: Thing, userId: string, de: string): Promise<Told> {
  const { event, fields, page } = arrivals[thing.recurso];
  const { permission } = await db.one<{ permission: Permission }>(sql`
    select min(permission) as permission from item_access access
    where ${isAbout(thing)} and user_id = ${userId}`);
  return { kind: event, fields: { ...fields(thing), permission, de }, query: page(thing) };
}

/** What their pages show, and where it leads. */
type Told = Pick<Reaching, 'kind' | 'fields' | 'query'>;

/** On their pages, or else on their devices. The letter goes by itself. */
const announce = (services: Services, userId: string, news: News, told: Told) =>
  reach(services, userId, {
    ...told,
    say(language) {
      const { subject, lines } = news(language);
      return { title: subject, body: lines.join(' ') };
    },
    pagesFirst: 'open',
    withoutMail: true,
  });

async function inform(
  services: Services,
  by: Person,
  person: Receiver,
  news: News,
  told: Told,
): Promise<void> {
  const { db } = services;
  const pair = `${by.id}:${person.id}`;
  if (await isWithin(db, ['newsToAcquaintance', pair])) {
    await Promise.all([
      announce(services, person.id, news, told).catch(unlessTooMany),
      write(services, by, person, news, told.query).catch(unlessTooMany),
    ]);
    return;
  }
  tellChanged(services, [person.id]);
  if (!(await isWithin(db, ['moreToAcquaintance', pair]))) return;
  const more = sharedMore(await nameOf(db, by));
  const mayWrite = await isWithin(db, ['mailFromAccount', by.id]);
  await Promise.all([
    announce(services, person.id, more, { kind: 'more-shared', query: PENDING }),
    mayWrite && send(services, person, more, PENDING),
  ]);
}

/** Needs the database outside of any transaction, as everything does that counts attempts. */
async function write(
  services: Services,
  by: Person,
  person: Receiver,
  news: News,
  page: string,
): Promise<void> {
  const pair = `${by.id}:${person.email}`;
  await countAttempt(services.db, ['mailFromAccount', by.id], ['mailToAcquaintance', pair]);
  await send(services, person, news, page);
}

async function send(
  services: Services,
  { email, language, wants_mail }: Receiver,
  news: News,
  page: string,
): Promise<void> {
  if (!wants_mail) return;
  const address = `${services.settings.publicUrl}/workspace?${page}`;
  await post(services, letter(email, news(mailLanguage(language)), address));
}

/** Counts an attempt, and answers whether it may be made. */
const isWithin = (db: Database, subject: Subject): Promise<boolean> =>
  countAttempt(db, subject).then(
    () => true,
    (error) => {
      if (error instanceof Refusal) return false;
      throw error;
    },
  );

function unlessTooMany(error: unknown): void {
  if (!(error instanceof Refusal)) console.error('[sharing]', error);
}

const receiver = (db: Database, userId: string) =>
  db.one<Receiver>(sql`select * from (${receivers}) receivers where id = ${userId}`);

/** What a person calls themselves, before those they share with. */
export async function nameOf(db: Database, { id, email }: Person): Promise<string> {
  const profile = await db.maybe<{ full_name: string | null }>(
    sql`select full_name from profiles where user_id = ${id}`,
  );
  return profile?.full_name?.trim() || email;
}
