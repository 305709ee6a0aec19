import { readFile } from 'node:fs/promises';
import { htmlATexto } from '../../../src/records/html';
import { askModel, type ModelSettings, streamAnswer } from '../../ai/model';
import { inParts } from '../../ai/parts';
import { unfenced } from '../../ai/unfenced';
import { withoutMedia } from '../../ai/withoutMedia';
import { contentAsHtml } from '../asHtml';
import type { Surroundings } from './surroundings';

export interface DocumentWishes {
  name: string;
  length: 'concise' | 'balanced' | 'full';
  template: string;
  instruction: string;
  templateStructure: string;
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

/** What small models read whole, and what one of the sources is shortened to where all are more. */
const MOST = 24_000;
const MOST_PICTURES = 5;

/** A document written out of what lies inside of it, as HTML in pieces. */
export async function* documentByModel(
  settings: ModelSettings,
  around: Surroundings,
  happened: Record<string, string>,
  wishes: DocumentWishes,
  signal: AbortSignal,
): AsyncGenerator<string> {
  const sources = [
    ...around.documents.map(({ name, content }) => ({
      name,
      text: htmlATexto(contentAsHtml(content)),
    })),
    ...around.recaps.map(({ name, date, summary }) => ({ name: `${date} ${name}`, text: summary })),
    ...around.canvases,
    ...around.files,
    ...(await readPictures(settings, around, signal)),
  ].filter(({ text }) => text.trim());
  const material = await inReach(settings, sources, wishes, signal);
  const { name, length, template, instruction, templateStructure } = wishes;
  const task = [
    `Write the document "${name}" out of its sources. Answer with its text alone, as HTML: p, h1 to h3, ul, ol, li, table, blockquote, strong, em. No styles, no comments.`,
    'Write in the language of the sources, and say only what they say.',
    templateStructure
      ? `Follow this structure; what stands in brackets says what belongs there:\n${templateStructure}`
      : (KINDS[template] ?? KINDS.brief),
    LENGTHS[length],
    ...(instruction ? [`Above all of this: ${instruction}`] : []),
  ].join('\n');
  const question = { task, material: { Sources: material, ...happened }, signal };
  yield* withoutMedia(unfenced(streamAnswer(settings, question)));
}

interface Source {
  name: string;
  text: string;
}

const together = (sources: readonly Source[]) =>
  sources.map(({ name, text }) => `## ${name}\n${text}`).join('\n\n');

/** All sources in what a model can read at once. Long ones are read first, and only their notes go on. */
async function inReach(
  settings: ModelSettings,
  sources: readonly Source[],
  { instruction }: DocumentWishes,
  signal: AbortSignal,
): Promise<string> {
  const whole = together(sources);
  if (whole.length <= MOST) return whole;
  const share = MOST / sources.length;
  const shortened: Source[] = [];
  for (const { name, text } of sources) {
    const notes: string[] = [];
    for (const part of text.length > share ? inParts(text) : []) {
      const task = [
        `Note down what matters of a source, for somebody who writes a document out of many. At most ${Math.round(share / 6)} words, in its language, without introduction.`,
        ...(instruction ? [`They were asked: ${instruction}`] : []),
      ].join('\n');
      notes.push(
        await askModel(settings, { task, material: { [name || 'Source']: part }, signal }),
      );
    }
    shortened.push({ name, text: notes.length > 0 ? notes.join('\n') : text });
  }
  return together(shortened);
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
