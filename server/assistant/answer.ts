import { addDays } from '../../src/records/days';
import { plegar } from '../../src/records/search';
import { dayTold, FROM_THEIR_DAY, orderOfDates } from '../ai/days';
import { askModel, ORDINARY_SECONDS, someWords } from '../ai/model';
import type { Database } from '../database/database';
import { sql } from '../database/sql';
import { writtenIn } from '../dateOrder';
import { isAboutTime, periodOf, whatHappened } from '../documents/writing/whatHappened';
import type { Visit } from '../frame';
import { mailLanguage } from '../mail/letters';
import { todayOf } from '../mcp/today';
import { tellingWords } from '../recaps/telling';
import { factsOf, type Range } from '../reports/facts';
import { MARKS } from '../reports/lines';

interface Asked {
  workspaceId: string;
  texto: string;
  signal: AbortSignal;
}

/** What stands in a workspace about a question, in a few sentences. */
export async function answerFor(
  visit: Visit,
  { workspaceId, texto, signal }: Asked,
): Promise<string> {
  const { services, user } = visit;
  const { db, settings } = services;
  const today = await writtenIn(db, workspaceId, await todayOf(visit));
  const asker = await db.one<{ name: string; language: string | null }>(sql`
    select language_of(users.id) as language, coalesce((
      select canonical_name from knowledge_entities
      where workspace_id = ${workspaceId} and deleted_at is null and users.id in (self_of, linked_user_id)
      order by self_of nulls last limit 1), nullif(full_name, ''), email) as name
    from users left join profiles on user_id = users.id where users.id = ${user.id}`);
  const range = periodOf(texto, today.day);
  const { material } = await whatHappened(db, workspaceId, range, mailLanguage(asker.language));
  const earlier = isAboutTime(texto) ? [] : await earlierOn(db, workspaceId, texto, range);
  const answer = await askModel(settings, {
    task: [
      'Answer a question of somebody who works in this workspace, in the language of the question, in a few sentences.',
      `"I" and "me" are who asks. Today is ${dayTold(today.day)}.`,
      'Say only what the material says, and say so where it says nothing.',
      FROM_THEIR_DAY,
      ...orderOfDates(today),
      MARKS,
      `The question: ${texto}`,
    ].join('\n'),
    material: {
      'Who asks': asker.name,
      ...material,
      ...(earlier.length > 0 ? { Earlier: { lines: earlier } } : {}),
    },
    signal,
    within: ORDINARY_SECONDS,
  });
  return someWords(answer);
}

const EARLIER_DAYS = 90;
const MOST_LETTERS = 8_000;

/** Lines of the weeks before that have words or names of the question, the likeliest first. */
async function earlierOn(
  db: Database,
  workspaceId: string,
  question: string,
  { from, to }: Range,
): Promise<string[]> {
  const names = question.match(/(?<=\S\s+)\p{Lu}\p{L}{2,}/gu) ?? [];
  const words = [...new Set([...tellingWords(question), ...names.map(plegar)])];
  // "Presupuestos" is asked for by "presupuesto", too.
  const stems = words.map((word) => (word.length > 5 ? word.replace(/e?s$/, '') : word));
  if (stems.length === 0) return [];
  const facts = await factsOf(db, workspaceId, {
    from: addDays(to, 1 - EARLIER_DAYS),
    to: addDays(from, -1),
  });
  const linesOf = (text: string) => text.split('\n').filter((line) => line.trim());
  const told = [
    ...[...facts.done, ...facts.decisions, ...facts.documents].map(({ date, title, about }) =>
      [date, title, ...about.map(({ name }) => name)].join(' · '),
    ),
    ...facts.meetings.flatMap(({ date, title, summary }) =>
      linesOf(summary ?? '').map((line) => `${date} · ${title} · ${line}`),
    ),
    ...facts.notes.flatMap(({ date, text }) => linesOf(text).map((line) => `${date} · ${line}`)),
  ];
  const found = told.flatMap((line) => {
    const own = plegar(line).split(/[^\p{L}\p{N}]+/u);
    const count = stems.filter((stem) => own.some((word) => word.startsWith(stem))).length;
    return count > 0 ? { line, count } : [];
  });
  const best = found.sort((a, b) => b.count - a.count || b.line.localeCompare(a.line));
  let letters = 0;
  return best.flatMap(({ line }) => {
    letters += line.length;
    return letters <= MOST_LETTERS ? line : [];
  });
}
