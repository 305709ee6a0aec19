import { readFile } from 'node:fs/promises';
import type { Written } from '../../../src/records/lines/dates';
import { currentSummary } from '../../../src/records/recapSummary';
import { daysFor } from '../../ai/days';
import { askModel, type ModelSettings, streamAnswer } from '../../ai/model';
import { inParts } from '../../ai/parts';
import { atOnce, type Material } from '../../ai/room';
import { unfenced } from '../../ai/unfenced';
import { withoutMedia } from '../../ai/withoutMedia';
import { MARKS } from '../../reports/lines';
import { asMaterial } from '../asMarkdown';
import type { Surroundings } from './surroundings';

export interface DocumentWishes {
  name: string;
  length: 'concise' | 'balanced' | 'full';
  template: string;
  instruction: string;
  templateStructure: string;
  /** That of whoever wishes for it. */
  today: Written;
}

const LENGTHS = {
  concise: 'About 200 words.',
  balanced: 'About 600 words.',
  full: 'As long as the material deserves; leave out nothing that matters.',
};

const KINDS: Record<string, string> = {
  brief: 'The key points of each source, the most important first.',
  unify: 'One text that merges all sources, without repeating what several of them say.',
  outline:
    'An index: the structure of the sources in lists within lists, with a few words on each.',
  actions: 'What there is to do and was promised: who, what, by when, by subject.',
  study_guide: 'A study guide: concepts, definitions, examples, what to remember.',
  qa_review: 'Questions and answers to test oneself, from the simple to the difficult.',
};

const MOST_PICTURES = 5;

/** A document written out of what lies inside of it, as HTML in pieces. */
export async function* documentByModel(
  settings: ModelSettings,
  around: Surroundings,
  happened: Record<string, Material>,
  wishes: DocumentWishes,
  signal: AbortSignal,
): AsyncGenerator<string> {
  const sources = [
    ...around.documents.map(({ name, content }) => ({ name, text: asMaterial(content) })),
    ...around.recaps.map((recap) => ({
      name: `${recap.date} ${recap.name}`,
      text: currentSummary(recap, asMaterial),
    })),
    ...around.canvases,
    ...around.files,
    ...(await readPictures(settings, around, signal)),
  ].filter(({ text }) => text.trim());
  const material = await inReach(settings, sources, wishes, signal);
  const { name, length, template, instruction, templateStructure, today } = wishes;
  const task = [
    `Write a document out of its sources; its name is given first. Answer with its text alone, as HTML: p, h1 to h3, ul, ol, li, table, blockquote, strong, em. No styles, no comments.`,
    'Write in the language of the sources, and say only what they say.',
    ...daysFor(today),
    ...(Object.keys(happened).length > 0 ? [MARKS] : []),
    templateStructure
      ? `Follow this structure; what stands in brackets says what belongs there:\n${templateStructure}`
      : (KINDS[template] ?? KINDS.brief),
    LENGTHS[length],
    ...(instruction ? [`Above all of this: ${instruction}`] : []),
  ].join('\n');
  const question = { task, material: { Name: name, Sources: material, ...happened }, signal };
  yield* withoutMedia(unfenced(streamAnswer(settings, question)));
}

interface Source {
  name: string;
  text: string;
}

const asText = ({ name, text }: Source) => `## ${name}\n${text}`;

/** All sources in what a model can read at once. Long ones are read first, and only their notes go on. */
async function inReach(
  settings: ModelSettings,
  sources: readonly Source[],
  { instruction, today }: DocumentWishes,
  signal: AbortSignal,
): Promise<string[]> {
  const most = atOnce(settings);
  const whole = sources.map(asText);
  const lettersOf = (texts: readonly string[]) => texts.join('\n\n').length;
  if (lettersOf(whole) <= most) return whole;
  const share = most / sources.length;
  const short = whole.filter((text) => text.length <= share);
  const long = sources.filter((source) => asText(source).length > share);
  const batches = inBatches(
    long.flatMap(({ name, text }) =>
      inParts(text, most - name.length - 4).map((part) => asText({ name, text: part })),
    ),
    most,
  );
  const words = Math.round((most - lettersOf(short)) / batches.length / 6);
  const notes: string[] = [];
  for (const batch of batches) {
    const task = [
      `Note down what matters of some sources, for somebody who writes a document out of many. At most ${words} words for all of them, each below its heading "## ", in its language, without introduction.`,
      ...daysFor(today),
      ...(instruction ? [`They were asked: ${instruction}`] : []),
    ].join('\n');
    notes.push(await askModel(settings, { task, material: { Sources: batch }, signal }));
  }
  return [...notes, ...short];
}

/** Neighbouring texts together, up to so many letters. */
function inBatches(texts: readonly string[], most: number): string[][] {
  const batches: string[][] = [];
  let letters = most;
  for (const text of texts) {
    letters += text.length + 2;
    if (letters > most) {
      batches.push([]);
      letters = text.length;
    }
    batches.at(-1)?.push(text);
  }
  return batches;
}

async function readPictures(
  settings: ModelSettings,
  { pictures }: Surroundings,
  signal: AbortSignal,
): Promise<Source[]> {
  const read: Source[] = [];
  for (const { name, path, type } of pictures.slice(0, MOST_PICTURES)) {
    const bytes = await readFile(path).catch(() => null);
    if (!bytes) continue;
    const text = await askModel(settings, {
      task: 'Write down what is written in this picture, and say in a sentence what it shows.',
      image: `data:${type};base64,${bytes.toString('base64')}`,
      signal,
    });
    read.push({ name, text });
  }
  return read;
}
