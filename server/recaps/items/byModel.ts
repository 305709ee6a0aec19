import { z } from 'zod';
import { isRecord } from '../../../src/records/isRecord';
import { diaDeDMA, findDates } from '../../../src/records/lines/dates';
import { partsOfLine } from '../../../src/records/lines/doers';
import { findHour } from '../../../src/records/lines/hours';
import { dayTold, orderOfDates, READ_LATER } from '../../ai/days';
import { askModelFor, type ModelSettings } from '../../ai/model';
import { inParts } from '../../ai/parts';
import { atOnce } from '../../ai/room';
import { entityFinder } from '../../atlas/known';
import { resembling } from '../../tasks/sameThing';
import { peopleIn } from '../gather';
import type { RecapMaterial } from '../material';
import type { FoundInRecap, FoundKnowledge, FoundProposal } from './found';

/** So much is left where the same is told in other words. */
export const REWORDED = 0.6;

/** Each entry and each field by itself: an odd one takes no other along. A text stands for a list of one. */
const listOf = <Entry extends z.ZodType>(entry: Entry) =>
  z
    .preprocess(
      (given) => (typeof given === 'string' ? [given] : given),
      z.array(entry.nullable().catch(null)).catch([]),
    )
    .transform((entries) => entries.filter((each) => each !== null));

const names = listOf(z.string());
const knowledge = { title: z.string().trim().min(1), about: names };
/** A text stands for an entry with nothing but its title. */
const entryOf = <Fields extends z.ZodRawShape>(fields: Fields) =>
  z.preprocess((given) => (typeof given === 'string' ? { title: given } : given), z.object(fields));

const found = z.object({
  tasks: listOf(
    entryOf({
      ...knowledge,
      who: names,
      due: z.iso.date().nullable().catch(null),
      hour: z.string().nullable().catch(null),
      clear: z.boolean().catch(false),
      main: z.boolean().nullable().catch(null),
    }),
  ),
  decisions: listOf(entryOf(knowledge)),
  milestones: listOf(entryOf(knowledge)),
});

/** Nothing at all is nothing found. An answer that speaks of something else has failed. */
const shape = z
  .unknown()
  .refine(
    (given) =>
      isRecord(given) &&
      (Object.keys(given).length === 0 || Object.keys(found.shape).some((list) => list in given)),
    'none of the lists',
  )
  .transform((given) => found.parse(Array.isArray(given) ? {} : given));

const BOXES = 'Things to do in the recap';
const BEFORE = 'Found already';
const NAMES = 'Names in the atlas';

const taskOf = (recap: RecapMaterial, has: (list: string) => boolean) =>
  [
    `Find what a meeting of ${dayTold(recap.day)} left behind. Answer in ${recap.written === 'es' ? 'Spanish' : 'English'}, in this form:`,
    `{"tasks": [{"title": "what there is to do, beginning with a verb, to be understood by itself",
  "who": ["who does it"], "about": ["organizations and projects it belongs to"],
  "due": "YYYY-MM-DD or null", "hour": "HH:MM of that day where somebody said it, else null",
  "clear": whether it is clear what there is to do,
  "main": true where it moves any subject of the meeting, false where it came out of a detour}],
 "decisions": [{"title": "what was decided", "about": ["whom and what it concerns"]}],
 "milestones": [{"title": "what had already been achieved", "about": ["whom and what it concerns"]}]}`,
    'Take only what was really said. Leave out what is vague, and what they did before they parted, such as sharing a screen. What is to be done "before the 15th" is due on the 15th.',
    READ_LATER,
    ...orderOfDates(recap),
    has(NAMES) &&
      `"who" and "about" take a name from "${NAMES}" wherever it is that person, organization or project that is meant.`,
    has(BOXES) &&
      `Each line of "${BOXES}" is one task, with that line's very words as its title, but for who and when at its end. Add only tasks that are missing there.`,
    has(BEFORE) &&
      `What stands in "${BEFORE}" keeps its very words as its title, and never comes a second time in others.`,
  ]
    .filter(Boolean)
    .join('\n');

export interface KnownBefore {
  /** Titles of what earlier searches have found, discarded or not. */
  titles: readonly string[];
  /** Names of the atlas with their kinds, the likeliest first. */
  names: readonly string[];
}

export async function foundByModel(
  settings: ModelSettings,
  recap: RecapMaterial,
  known: KnownBefore,
  signal: AbortSignal,
): Promise<FoundInRecap> {
  const { atlas } = recap;
  const idsOf = (about: readonly string[], who: readonly string[] = []) => [
    ...new Set([
      // People are called as they are in a meeting: "Ana" is Ana Paz.
      ...who.flatMap((name) => atlas.personCalled(name)?.id ?? []),
      ...about.flatMap((name) => atlas.of(name)?.id ?? []),
    ]),
  ];
  const found: FoundInRecap = { proposals: [], decisions: [], milestones: [] };
  const toKnowledge = ({ title, about }: { title: string; about: string[] }): FoundKnowledge => ({
    title,
    entityIds: idsOf(about),
  });
  let boxes = boxesIn(recap).filter(({ told }) => !nearest(titled(known.titles), told));
  const words = [recap.notes, recap.spoken].filter(Boolean).join('\n\n');
  for (const part of inParts(words, atOnce(settings))) {
    const lists = Object.entries({
      [BOXES]: boxes.map(({ line }) => line),
      [BEFORE]: [...known.titles, ...Object.values(found).flatMap(titlesOf)],
      [NAMES]: known.names,
    }).filter(([, lines]) => lines.length > 0);
    const answer = await askModelFor(settings, shape, {
      task: taskOf(recap, (list) => lists.some(([name]) => name === list)),
      material: {
        'Notes and transcript': part,
        ...Object.fromEntries(lists.map(([name, lines]) => [name, { lines }])),
      },
      signal,
    });
    for (const { title, who, about, due, hour, clear, main } of answer.tasks) {
      const box = nearest(boxes, title);
      boxes = boxes.filter((each) => each !== box);
      const doers = who.length > 0 ? who : (box?.doers ?? []);
      found.proposals.push({
        title: box?.told ?? title,
        who: doers[0]?.trim() || null,
        entityIds: idsOf(about, doers),
        dueDate: due,
        remindTime: due && hour && findHour(hour, []),
        clarity: clear ? 2 : 1,
        relevance: main === null ? null : main ? 'key' : 'secondary',
      });
    }
    found.decisions.push(...answer.decisions.map(toKnowledge));
    found.milestones.push(...answer.milestones.map(toKnowledge));
  }
  found.proposals.push(...boxes.map((box) => proposalOf(box, recap)));
  return found;
}

const titlesOf = (entries: readonly FoundKnowledge[]) => entries.map(({ title }) => title);

interface Box {
  /** As the summary has it, with who does it and by when. */
  line: string;
  told: string;
  doers: string[];
}

function boxesIn({ summary, sentences, atlas }: RecapMaterial): Box[] {
  const people = peopleIn(sentences, atlas).flatMap((name) => [name, ...name.split(' ')]);
  const boxes = (summary ?? '').matchAll(/^[^\S\n]*[-*] \[[ xX]?\]\s+(.*\S)/gm);
  return [...boxes].map(([, text = '']) => {
    const line = text.replaceAll('**', '');
    return { line, ...partsOfLine(line, people) };
  });
}

const titled = (titles: readonly string[]) => titles.map((told) => ({ told }));

/** Which one a title tells in other words. */
const nearest = <Row extends { told: string }>(rows: readonly Row[], title: string) =>
  resembling(rows, title, { textOf: ({ told }) => told, least: REWORDED }).find(
    ({ telling }) => telling === 'same',
  )?.row;

/** What the summary leaves to do and no answer came back to. */
function proposalOf({ line, told, doers }: Box, recap: RecapMaterial): FoundProposal {
  const { atlas, day } = recap;
  const isMonthFirst = recap.isMonthFirst && recap.written === 'en';
  const people = doers.flatMap((name) => atlas.personCalled(name)?.id ?? []);
  const about = entityFinder(atlas)(told).filter(({ type }) => type !== 'person');
  const days = findDates(line, { day, isMonthFirst }).map(({ normalized }) => diaDeDMA(normalized));
  return {
    title: told,
    who: doers[0] ?? null,
    entityIds: [...people, ...about.map(({ id }) => id)],
    dueDate: days.findLast((each) => each !== null && each >= day) ?? null,
    remindTime: null,
    clarity: 2,
    relevance: null,
  };
}
