import { diaDeDMA, findDates, type WrittenOn, writtenOn } from '../../src/records/lines/dates';
import { currentSummary } from '../../src/records/recapSummary';
import { hasModel } from '../ai/model';
import { sql } from '../database/sql';
import { writtenIn } from '../dateOrder';
import { contentAsMarkdown } from '../documents/asMarkdown';
import type { Visit } from '../frame';
import { appAssistant } from '../functions/assistant';
import { addToDailyNote } from '../functions/daily-notes';
import { paletteSearch } from '../functions/palette-search';
import { getMeetings } from '../functions/recaps';
import { createTask, getTasks } from '../functions/tasks';
import { localTime } from '../localTime';
import { type MailLanguage, mailLanguage } from '../mail/letters';
import { requestIdFor } from '../once';
import { Refusal, refusalOf } from '../refusal';
import type { Services } from '../services';
import type { Written } from './channel';
import { CHANNELS } from './channels';
import type { ChatLink } from './links';

interface Asked {
  services: Services;
  link: ChatLink;
  written: Written;
  stopping: AbortSignal;
}

/** What the bot does about a message of somebody it knows, and what it says then. */
export async function answerTo({ services, link, written, stopping }: Asked): Promise<string> {
  const { channel, id } = written;
  const person = await services.db.one<{
    email: string;
    language: string | null;
    timezone: string | null;
  }>(sql`
    select email, language_of(users.id) as language, timezone from users left join profiles on user_id = users.id
    where users.id = ${link.user_id}`);
  const language = mailLanguage(person.language);
  const text = written.text?.trim();
  if (!text) return TEXTS[language].onlyText;
  const talk: Talk = {
    link,
    language,
    today: localTime(new Date(), person.timezone).day,
    // A message that is taken up again is done once.
    request_id: requestIdFor(`${channel} ${id}`),
    visit: {
      services,
      request: new Request(services.settings.publicUrl, { signal: stopping }),
      user: { id: link.user_id, email: person.email, sessionId: '' },
      outside: { name: CHANNELS[channel].title, workspaceId: null, via: channel },
    },
  };
  try {
    const [, does] = COMMANDS.find(([pattern]) => pattern.test(text)) ?? [];
    return await (does ?? noteDown)(talk, text.replace(/^\S+\s*/, '').trim(), text);
  } catch (error) {
    if (stopping.aborted) throw error;
    return refusalOf(error, channel).message;
  }
}

interface Talk {
  visit: Visit;
  link: ChatLink;
  language: MailLanguage;
  today: string;
  request_id: string;
}

type Does = (talk: Talk, rest: string, text: string) => Promise<string>;

const COMMANDS: readonly (readonly [RegExp, Does])[] = [
  [/^\/(?:start|help)\b/i, async ({ language }) => TEXTS[language].help],
  [/^(?:tarea|task)\s+\S/i, makeTask],
  [/^(?:hoy|today)[.!?]*$/i, (talk) => tasksOf(talk, true)],
  [/^(?:pendientes|pending)[.!?]*$/i, (talk) => tasksOf(talk, false)],
  [/^(?:buscar|search)\s+\S/i, search],
  [/^recap[.!?]*$/i, lastRecap],
  [/^\?\s*\S/, ask],
];

const linkTo = ({ visit }: Talk, query: string, workspaceId: string) =>
  `${visit.services.settings.publicUrl}/workspace?${query}&ws=${workspaceId}`;

/** Where the person writes from there. That workspace may be gone by now. */
function ownWorkspace({ link, language }: Talk): string {
  if (link.workspace_id) return link.workspace_id;
  throw new Refusal(409, TEXTS[language].nowhere);
}

const noteDown: Does = async (talk, _, text) => {
  const workspace_id = ownWorkspace(talk);
  const { today: date, request_id } = talk;
  await addToDailyNote.runFor(talk.visit, { workspace_id, date, markdown: text, request_id });
  const link = linkTo(talk, `tab=dailynotes&date=${date}`, workspace_id);
  return `${TEXTS[talk.language].noted}\n${link}`;
};

async function makeTask(talk: Talk, rest: string): Promise<string> {
  const workspace_id = ownWorkspace(talk);
  const { today, request_id, language } = talk;
  const { title, due_date } = taskIn(
    rest,
    await writtenIn(talk.visit.services.db, workspace_id, today),
  );
  const given = { workspace_id, title, due_date, request_id };
  const { id } = await createTask.runFor(talk.visit, given);
  const when = due_date ? ` (${due_date})` : '';
  return `${TEXTS[language].task}: ${title}${when}\n${linkTo(talk, `task=${id}`, workspace_id)}`;
}

/** "mandar la propuesta el viernes" is about the proposal, and due on Friday. */
export function taskIn(text: string, today: WrittenOn): { title: string; due_date: string | null } {
  const found = findDates(text, today).at(-1);
  const due_date = diaDeDMA(found?.normalized);
  if (!found || !due_date || due_date < writtenOn(today).day)
    return { title: text, due_date: null };
  const isLast = text.trimEnd().toLowerCase().endsWith(found.text.toLowerCase());
  const before = isLast ? text.trimEnd().slice(0, -found.text.length) : text;
  const title = before.replace(/(?:[\s,]+(?:para|el|este|próximo|for|on|by|next))*[\s,]*$/i, '');
  return { title: title || text, due_date };
}

/** Each workspace that the person reads from there, with what was found in it. */
async function inEach<Found>(
  { visit, link }: Talk,
  find: (workspaceId: string) => Promise<Found>,
): Promise<{ workspaceId: string; found: Found }[]> {
  const wanted = link.read_all
    ? sql`true`
    : sql`workspace_id = any(${[...link.read_workspace_ids, link.workspace_id]}::uuid[])`;
  const workspaces = await visit.services.db.many<{ id: string }>(sql`
    select workspace_id as id from workspace_members
    where user_id = ${link.user_id} and ${wanted} order by joined_at`);
  return Promise.all(
    workspaces.map(async ({ id }) => ({ workspaceId: id, found: await find(id) })),
  );
}

const MOST = 15;

async function tasksOf(talk: Talk, isToday: boolean): Promise<string> {
  const lists = await inEach(talk, async (workspace_id) => {
    const given = { workspace_id, local_date: talk.today };
    const { flat, byUrgency } = (await getTasks.runFor(talk.visit, given)).tasks;
    return isToday ? [...byUrgency.vencidas, ...byUrgency.hoy] : flat;
  });
  const tasks = lists.flatMap(({ workspaceId, found }) =>
    found.map(({ id, title, due_date: due }) => {
      const when = due && due !== talk.today ? ` (${due})` : '';
      return `• ${title}${when}\n${linkTo(talk, `task=${id}`, workspaceId)}`;
    }),
  );
  const { none, more } = TEXTS[talk.language];
  const rest = tasks.length - MOST;
  return [...tasks.slice(0, MOST), ...(rest > 0 ? [more(rest)] : [])].join('\n') || none;
}

async function search(talk: Talk, query: string): Promise<string> {
  const lists = await inEach(talk, (workspace_id) =>
    paletteSearch.runFor(talk.visit, { workspace_id, q: query.slice(0, 200), names: true }),
  );
  const found = lists.flatMap(({ workspaceId, found }) => {
    const line = (query: string, name: string, text: string) =>
      `• ${name}${text ? `: ${text}` : ''}\n${linkTo(talk, query, workspaceId)}`;
    return [
      ...found.tasks.map((each) => line(`task=${each.id}`, each.title, each.line)),
      ...found.meetings.map((each) => line(`recap=${each.id}`, each.name, each.line)),
      ...found.documents.map((each) => line(`doc=${each.id}`, each.name, each.line)),
      ...found.canvases.map((each) => line(`canvas=${each.id}`, each.name, each.line)),
      ...found.daily_notes.map((each) =>
        line(`tab=dailynotes&date=${each.date}`, each.date, each.line),
      ),
    ];
  });
  return found.slice(0, MOST).join('\n') || TEXTS[talk.language].none;
}

async function lastRecap(talk: Talk): Promise<string> {
  const lists = await inEach(talk, (workspace_id) =>
    getMeetings.runFor(talk.visit, { workspace_id, limit: 1 }),
  );
  const [last] = lists
    .flatMap(({ workspaceId, found }) => found.map((recap) => ({ workspaceId, recap })))
    .sort((a, b) => Date.parse(b.recap.date) - Date.parse(a.recap.date));
  if (!last) return TEXTS[talk.language].none;
  const { id, name } = last.recap;
  const text = currentSummary(last.recap, contentAsMarkdown).slice(0, 3000);
  return `${name}\n\n${text}\n\n${linkTo(talk, `recap=${id}`, last.workspaceId)}`;
}

async function ask(talk: Talk, _: string, text: string): Promise<string> {
  if (!hasModel(talk.visit.services.settings)) return TEXTS[talk.language].noModel;
  const given = { workspace_id: ownWorkspace(talk), texto: text.replace(/^\?\s*/, '') };
  const { respuestas } = await appAssistant.runFor(talk.visit, given);
  return respuestas?.join('\n') || TEXTS[talk.language].none;
}

const TEXTS = {
  es: {
    help: 'Cualquier texto queda en tu nota de hoy.\n• tarea mandar la propuesta a Acme viernes\n• hoy · pendientes · buscar contrato Acme · recap\n• ? ¿en qué quedamos con Acme?',
    onlyText: 'Por ahora leo sólo texto.',
    noted: '✓ Quedó en tu nota de hoy',
    task: '✓ Tarea',
    none: 'No encontré nada.',
    noModel: 'Este servidor no tiene un modelo de lenguaje que responda preguntas.',
    more: (n: number) => `… y ${n} más`,
    nowhere:
      'Ese workspace ya no está. Elegí otro en Quorvanelle: Configuración de cuenta → Mensajería.',
  },
  en: {
    help: 'Any text goes into today’s note.\n• task send the proposal to Acme Friday\n• today · pending · search Acme contract · recap\n• ? what did we agree with Acme?',
    onlyText: 'For now I read text alone.',
    noted: '✓ It is in today’s note',
    task: '✓ Task',
    none: 'I found nothing.',
    noModel: 'This server has no language model that answers questions.',
    more: (n: number) => `… and ${n} more`,
    nowhere: 'That workspace is gone. Choose another in Quorvanelle: Account settings → Messaging.',
  },
};
