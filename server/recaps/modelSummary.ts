import type { SummaryLength } from '../../src/records/summaryLength';
import { dayTold, orderOfDates, READ_LATER } from '../ai/days';
import { askModel, type ModelSettings, type Question, streamAnswer } from '../ai/model';
import { inParts } from '../ai/parts';
import { atOnce } from '../ai/room';
import { afterThoughts } from '../ai/thoughts';
import { withoutFence } from '../ai/unfenced';
import type { RecapMaterial } from './material';

export interface SummaryWishes {
  length: SummaryLength;
  template: string;
  customInstructions: string;
  /** The structure of a style of the workspace's own, in Markdown. */
  templateStructure: string;
}

const LENGTHS: Record<SummaryLength, string> = {
  concise: 'Be brief: only what matters, half a page at most.',
  balanced: 'One page or two, by how much the meeting holds.',
  full: 'Be thorough: leave out nothing that somebody may need later.',
};

/** What each style that comes with the application asks for. */
const STYLES: Record<string, string> = {
  auto: 'Choose the structure that suits the meeting.',
  structured:
    'Sections by subject, each with short points; then decisions, things to do, open questions.',
  narrative: 'Tell what happened in prose, in its order.',
  executive:
    'First what was decided and what it means; then risks and next steps. For somebody in a hurry.',
  action_items: 'Mainly what there is to do: who, what, by when. The context in a few lines.',
  standup: 'By person: what they did, what they will do, what keeps them from it.',
  interview:
    'Questions and answers by subject, with telling quotes; then an appraisal of what was said.',
  legal:
    'Facts, positions of each side, agreements and obligations with their dates, in sober words.',
  study_guide:
    'Notes to study from: concepts with their explanation, examples, questions to practise.',
  qa_review:
    'Questions and answers to test oneself on what was said, from the simple to the difficult.',
  lecture: 'The line of the talk: its theses, the reasons given, examples, references.',
  journal: 'In the first person, as a diary: what happened, how it felt, what stays.',
  sermon: 'The message, the passages it rests on, its points, what it asks of the listener.',
  rehearsal: 'What was rehearsed, what worked, what to correct and how.',
  soap: 'Subjective, objective, assessment, plan.',
};

function taskFor(recap: RecapMaterial, wishes: SummaryWishes, hasTitles: boolean): string {
  const { length, template, customInstructions, templateStructure } = wishes;
  const isSpanish = recap.written === 'es';
  return [
    `Write the recap of a meeting of ${dayTold(recap.day)} in Markdown, in ${isSpanish ? 'Spanish' : 'English'}.`,
    'Begin with a line "# " and a title of at most eight words. Use "## " for sections and "- " for points. Write no tables.',
    `Each thing to do is a line "- [ ] " of its own: what to do, beginning with a verb and to be understood without the rest, then in round brackets who does it and by when, where that was said, such as "(Ana, ${isSpanish ? '15/01' : '15 Jan'})".${templateStructure ? ' If the structure below has another form for it, that one counts.' : ''}`,
    ...(hasTitles
      ? [`One that stands in "${TITLES}" keeps the very words that it has there.`]
      : []),
    READ_LATER,
    ...orderOfDates(recap),
    templateStructure
      ? `Follow this structure; what stands in brackets says what belongs there:\n${templateStructure}`
      : (STYLES[template] ?? STYLES.structured),
    `${LENGTHS[length]} Things to do and people come on top of that.`,
    'Say only what the material says. Leave out what it does not say: never write "to be defined" or the like.',
    `End with a section "## ${isSpanish ? 'Personas nombradas' : 'People named'}": for each person who is named a line "- Name — what they do".`,
    ...(customInstructions ? [`Above all of this: ${customInstructions}`] : []),
  ].join('\n');
}

const TITLES = 'Tasks that it has already';

interface Telling {
  onProgress(done: number, total: number): void;
  onText(piece: string): void;
  signal: AbortSignal;
}

/** A recap that a model writes. What is too long for it at once is read in parts first. */
export async function modelSummary(
  settings: ModelSettings,
  recap: RecapMaterial,
  wishes: SummaryWishes,
  /** What earlier summaries left to do. */
  titles: readonly string[],
  { onProgress, onText, signal }: Telling,
): Promise<string> {
  const parts = inParts(recap.spoken, atOnce(settings));
  const read: string[] = [];
  for (const part of parts.length > 1 ? parts : []) {
    onProgress(read.length, parts.length);
    read.push(await notesOn(settings, recap, part, signal));
  }
  const question: Question = {
    task: taskFor(recap, wishes, titles.length > 0),
    material: {
      ...(read.length > 0 ? { 'Notes on the transcript': read } : { Transcript: recap.spoken }),
      ...(titles.length > 0 ? { [TITLES]: { lines: titles } } : {}),
      ...(recap.notes ? { 'Notes taken during the meeting': [recap.notes] } : {}),
      ...(recap.screen_description ? { 'What was on the screen': [recap.screen_description] } : {}),
      ...spellingOf(recap),
    },
    signal,
  };
  let summary = '';
  for await (const piece of streamAnswer(settings, question)) {
    summary += piece;
    onText(piece);
  }
  return withoutFence(afterThoughts(summary));
}

const notesOn = (
  settings: ModelSettings,
  recap: RecapMaterial,
  part: string,
  signal: AbortSignal,
) =>
  askModel(settings, {
    task: `This is one part of the transcript of a meeting of ${dayTold(recap.day)}. Note down, in ${recap.written === 'es' ? 'Spanish' : 'English'}, everything that its recap may need: subjects, decisions, things to do with who and by when, figures, open questions, who said what. Short points, no introduction.\n${[READ_LATER, ...orderOfDates(recap)].join('\n')}`,
    material: { Transcript: part, ...spellingOf(recap) },
    signal,
  });

/** Names are misheard easily. */
export function spellingOf({
  sentences,
}: Pick<RecapMaterial, 'sentences'>): Record<string, string> {
  const names = new Set(
    sentences.flatMap(({ entities }) => entities.map(({ canonical_name }) => canonical_name)),
  );
  return names.size > 0 ? { 'How names are written': [...names].join(', ') } : {};
}
