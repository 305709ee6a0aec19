import { z } from 'zod';
import { isRecord } from '../../../src/records/isRecord';
import { findHour } from '../../../src/records/lines/hours';
import { askModelFor, type ModelSettings } from '../../ai/model';
import { inParts } from '../../ai/parts';
import { atOnce } from '../../ai/room';
import type { RecapMaterial } from '../material';
import { spellingOf } from '../modelSummary';
import type { FoundInRecap, FoundKnowledge } from './found';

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

const taskOf = ({ written, day }: RecapMaterial) => `
Find what a meeting of ${day} left behind. Answer in ${written === 'es' ? 'Spanish' : 'English'}, in this form:
{"tasks": [{"title": "what there is to do, beginning with a verb, to be understood by itself",
  "who": ["who does it"], "about": ["organizations and projects it belongs to"],
  "due": "YYYY-MM-DD or null", "hour": "HH:MM of that day where somebody said it, else null",
  "clear": whether it is clear what there is to do,
  "main": true where it moves the main subject of the meeting, false where it came out of a detour}],
 "decisions": [{"title": "what was decided", "about": ["whom and what it concerns"]}],
 "milestones": [{"title": "what had already been achieved", "about": ["whom and what it concerns"]}]}
Take only what was really said. Leave out what the meeting itself was about to do, and what is vague.
What was found already keeps the very words of its title there, and never comes a second time in others.`;

export async function foundByModel(
  settings: ModelSettings,
  recap: RecapMaterial,
  /** Titles of what earlier searches have found, discarded or not. */
  known: readonly string[],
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
  const words = [recap.notes, recap.spoken].filter(Boolean).join('\n\n');
  for (const part of inParts(words, atOnce(settings))) {
    const before = [...known, ...Object.values(found).flatMap(titlesOf)];
    const answer = await askModelFor(settings, shape, {
      task: taskOf(recap),
      material: {
        'Notes and transcript': part,
        ...(before.length > 0 ? { 'Found already': [before.join('\n')] } : {}),
        ...spellingOf(recap),
      },
      signal,
    });
    found.proposals.push(
      ...answer.tasks.map(({ title, who, about, due, hour, clear, main }) => ({
        title,
        who: who[0]?.trim() || null,
        entityIds: idsOf(about, who),
        dueDate: due,
        remindTime: due && hour && findHour(hour, []),
        clarity: clear ? (2 as const) : (1 as const),
        relevance:
          main === true ? ('key' as const) : main === false ? ('secondary' as const) : null,
      })),
    );
    found.decisions.push(...answer.decisions.map(toKnowledge));
    found.milestones.push(...answer.milestones.map(toKnowledge));
  }
  return found;
}

const titlesOf = (entries: readonly FoundKnowledge[]) => entries.map(({ title }) => title);
