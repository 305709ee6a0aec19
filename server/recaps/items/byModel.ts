import { z } from 'zod';
import { askModelFor, type ModelSettings } from '../../ai/model';
import { inParts } from '../../ai/parts';
import type { RecapMaterial } from '../material';
import { spellingOf } from '../modelSummary';
import type { FoundInRecap, FoundKnowledge } from './found';

const names = z.array(z.string()).nullish();
const shape = z.object({
  tasks: z
    .array(
      z.object({
        title: z.string().trim().min(1),
        who: names,
        about: names,
        due: z.iso.date().nullish().catch(null),
        clear: z.boolean().catch(false),
        main: z.boolean().nullish().catch(null),
      }),
    )
    .catch([]),
  decisions: z.array(z.object({ title: z.string().trim().min(1), about: names })).catch([]),
  milestones: z.array(z.object({ title: z.string().trim().min(1), about: names })).catch([]),
});

const taskOf = ({ written, day }: RecapMaterial) => `
Find what a meeting of ${day} left behind. Answer in ${written === 'es' ? 'Spanish' : 'English'}, in this form:
{"tasks": [{"title": "what there is to do, beginning with a verb, to be understood by itself",
  "who": ["who does it"], "about": ["organizations and projects it belongs to"],
  "due": "YYYY-MM-DD or null", "clear": whether it is clear what there is to do,
  "main": true where it moves the main subject of the meeting, false where it came out of a detour}],
 "decisions": [{"title": "what was decided", "about": ["whom and what it concerns"]}],
 "milestones": [{"title": "what had already been achieved", "about": ["whom and what it concerns"]}]}
Take only what was really said. Leave out what the meeting itself was about to do, and what is vague.`;

export async function foundByModel(
  settings: ModelSettings,
  recap: RecapMaterial,
  signal: AbortSignal,
): Promise<FoundInRecap> {
  const { atlas } = recap;
  const idsOf = (about: string[] | null | undefined, who: string[] | null | undefined = []) => [
    ...new Set([
      // People are called as they are in a meeting: "Ana" is Ana Paz.
      ...(who ?? []).flatMap((name) => atlas.personCalled(name)?.id ?? []),
      ...(about ?? []).flatMap((name) => atlas.of(name)?.id ?? []),
    ]),
  ];
  const found: FoundInRecap = { proposals: [], decisions: [], milestones: [] };
  const knowledge = ({
    title,
    about,
  }: {
    title: string;
    about?: string[] | null;
  }): FoundKnowledge => ({
    title,
    entityIds: idsOf(about),
  });
  for (const part of inParts([recap.notes, recap.spoken].filter(Boolean).join('\n\n'))) {
    const answer = await askModelFor(settings, shape, {
      task: taskOf(recap),
      material: { 'Notes and transcript': part, ...spellingOf(recap) },
      signal,
    });
    found.proposals.push(
      ...answer.tasks.map(({ title, who, about, due, clear, main }) => ({
        title,
        who: who?.[0]?.trim() || null,
        entityIds: idsOf(about, who),
        dueDate: due ?? null,
        clarity: clear ? (2 as const) : (1 as const),
        relevance:
          main === true ? ('key' as const) : main === false ? ('secondary' as const) : null,
      })),
    );
    found.decisions.push(...answer.decisions.map(knowledge));
    found.milestones.push(...answer.milestones.map(knowledge));
  }
  return found;
}
