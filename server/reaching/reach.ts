import { randomUUID } from 'node:crypto';
import type { NotificationPrefs } from '../../src/records/profile';
import { mailIfLost } from '../chat/lost';
import { tellInChats } from '../chat/tell';
import { sql } from '../database/sql';
import { letter, type MailLanguage, mailLanguage } from '../mail/letters';
import { post } from '../mail/waiting';
import { heardOn } from '../realtime/receipts';
import type { Services } from '../services';
import { pushTo } from './devices';
import { tell } from './tell';

/** What the person can switch off, for each kind of news. */
const SWITCH = {
  reminder: 'reminders',
  calendar_event: 'calendar',
  recap_ready: 'recaps',
  'task-created': 'tasks',
  'doc-shared': 'shares',
  'recap-shared': 'shares',
  'board-shared': 'shares',
  'link-invite': 'shares',
  'team-joined': 'shares',
  'more-shared': 'shares',
  digest: null,
  integracion_caida: null,
  earlier_version: null,
} as const satisfies Record<string, keyof NotificationPrefs | null>;

export interface News {
  kind: keyof typeof SWITCH;
  say(language: MailLanguage): { title: string; body: string };
  /** Where it leads: the query of the workspace's page. */
  query: string;
  /** What the event says besides, for a page that shows the same already. */
  fields?: object;
  /** While somebody looks at the application, or merely has it open, its pages are enough. */
  pagesFirst?: 'in view' | 'open';
  /** Another letter tells of it already. */
  withoutMail?: boolean;
}

type Reached = 'page' | 'push' | 'chat' | 'mail' | null;

/**
 * Tells a person something while nobody waits: on their open pages and on the devices that take push
 * messages, and by mail where there is neither. Answers how they were reached; null where they don't want to be.
 */
export async function reach(services: Services, userId: string, news: News): Promise<Reached> {
  const { db, settings } = services;
  const preference = SWITCH[news.kind];
  const person = await db.one<{ email: string; language: string | null; is_wanted: boolean }>(sql`
    select email, language_of(users.id) as language,
      coalesce(preferences -> 'notification_prefs' ->> ${preference ?? ''}, '') <> 'false' as is_wanted
    from users left join profiles on user_id = users.id where users.id = ${userId}`);
  if (!person.is_wanted) return null;

  const language = mailLanguage(person.language);
  const { title, body } = news.say(language);
  const id = randomUUID();
  const url = `/workspace?${news.query}`;
  const push = () => pushTo(services, userId, { title, body, url, tag: `qv-${id}` });
  const isEnough =
    news.pagesFirst === 'open' || (news.pagesFirst === 'in view' && isInView(services, userId));
  // First, so that no page leaves to a push message what no push service took.
  const byPush = !isEnough && (await push());
  const heard = heardOn(services.channels, id);
  const aviso = { titulo: title, cuerpo: body };
  tell(services, userId, news.kind, { ...news.fields, id, aviso, url, por_push: byPush });
  // Whoever linked a chat was told that reminders come there.
  const address = settings.publicUrl + url;
  const chatText = [title, body, address].filter(Boolean).join('\n');
  const receipts = news.kind === 'reminder' ? await tellInChats(services, userId, chatText) : [];
  if (byPush) return 'push';
  if (await heard) return 'page';
  if (isEnough && (await push())) return 'push';
  if (receipts.includes(null)) return 'chat';
  if (news.withoutMail) return null;
  const { action, note } = TEXTS[language];
  const lines = body ? [title, body] : [title];
  // In a full inbox the first words have to tell what it is about.
  const subject = lines.join(': ');
  const mail = letter(person.email, { subject, lines, action, note }, address);
  const [receipt] = receipts;
  if (receipt) {
    await mailIfLost(services, receipt, mail);
    return 'chat';
  }
  await post(services, mail);
  return 'mail';
}

/** Each page shows on the person's own channel whether they look at it. */
const isInView = ({ presence }: Services, userId: string): boolean =>
  Object.values(presence.state(`user-notify-${userId}`)).some(
    ({ metas: [page] }) => 'a_la_vista' in page && page.a_la_vista === true,
  );

const TEXTS = {
  es: {
    action: 'Abrir en Quorvanelle',
    note: 'Te llega por mail porque no tenías Quorvanelle abierto. Qué te avisamos se cambia en tu cuenta, en Notificaciones.',
  },
  en: {
    action: 'Open in Quorvanelle',
    note: "You get this by email because Quorvanelle wasn't open. Your account's notification settings change what we tell you.",
  },
};
