import { classifyNote } from '../../src/records/lines/classify';
import type { WrittenOn } from '../../src/records/lines/dates';
import { type KnownNames, nameFinder } from '../../src/records/lines/names';
import { type NoteLine, splitNoteLines } from '../../src/records/lines/outline';
import { plegar } from '../../src/records/search';
import { askModel, type ModelSettings } from '../ai/model';
import { inParts } from '../ai/parts';
import { atOnce } from '../ai/room';
import type { MailLanguage } from '../mail/letters';
import { refuse } from '../refusal';
import { leftOut } from './leftOut';

interface Note {
  /** Plain text with its outline. */
  text: string;
  date: WrittenOn;
  known: KnownNames;
  /** That of the headings. */
  language: MailLanguage;
}

/** None of them reads like a task or a decision itself. */
const HEADINGS = {
  es: {
    others: 'Lo demás',
    moreOthers: 'Algo más',
    tasks: 'Tareas',
    moreTasks: 'Más tareas',
    steps: ['Qué pasó', 'Decisiones', 'Tareas'],
  },
  en: {
    others: 'The rest',
    moreOthers: 'Something more',
    tasks: 'Tasks',
    moreTasks: 'More tasks',
    steps: ['What happened', 'Decisions', 'Tasks'],
  },
} as const;

/**
 * The lines of a note, word for word, under the project or person that they name: first what happened, then what
 * was decided, then what there is to do. A note that names nobody has a heading for each of these.
 */
export function orderByRules({ text, date, known, language }: Note): string {
  const { others: restOfNote, steps } = HEADINGS[language];
  const find = nameFinder(known);
  const { entities, sentences } = classifyNote({ text, date, known });
  const findNew = nameFinder(entities);
  // Both come in the order of the text.
  let next = 0;
  const trees = treesOf(splitNoteLines(text)).map((lines) => {
    while ((sentences[next]?.startIdx ?? Infinity) < (lines[0]?.startIdx ?? 0)) next += 1;
    const cls = sentences[next]?.cls;
    return { lines, step: cls === 'T' ? 2 : cls === 'D' ? 1 : 0 };
  });
  const subjects = new Map<string, typeof trees>();
  for (const tree of trees.sort((a, b) => a.step - b.step)) {
    const words = tree.lines.map((line) => line.text).join('\n');
    const named = [...find(words), ...findNew(words)];
    const subject =
      (['projects', 'orgs', 'people', 'labels'] as const)
        .map((kind) => named.find((each) => each.kind === kind)?.name)
        .find(Boolean) ?? '';
    const others = subjects.get(subject);
    if (others) others.push(tree);
    else subjects.set(subject, [tree]);
  }
  const others = subjects.get('') ?? [];
  subjects.delete('');
  const parts: [heading: string, trees: typeof trees][] =
    subjects.size > 0
      ? [...subjects, [restOfNote, others]]
      : steps.map((heading, step) => [heading, others.filter((tree) => tree.step === step)]);
  const filled = parts.filter(([, under]) => under.length > 0);
  return filled
    .map(([heading, under]) => {
      const list = under.flatMap(({ lines }) => lines.map(written)).join('\n');
      return filled.length > 1 || subjects.size > 0 ? `## ${heading}\n${list}` : list;
    })
    .join('\n\n');
}

/** Each outermost line with all that hangs from it: it stays together. */
function treesOf(lines: readonly NoteLine[]): NoteLine[][] {
  const trees: NoteLine[][] = [];
  for (const line of lines) {
    if (line.parentText === null || trees.length === 0) trees.push([]);
    trees.at(-1)?.push(line);
  }
  return trees;
}

const written = ({ marker, text, ancestorTexts }: NoteLine) =>
  `${'  '.repeat(ancestorTexts.length)}- ${marker ? `${marker} ` : ''}${text}`;

const TASK = `Put the note of a day in order. Answer in Markdown and in its own language: "## " for each subject, "- " for its lines; within a subject first what happened, then what was decided, then what there is to do.
Keep all that it says, and links and emojis as they are; mend only what is mistyped. Add nothing.`;

/**
 * A note put in order by a model, as Markdown. Lines that are tasks already come back word for word, and none is left
 * out: the answer takes the place of the note at once.
 */
export async function orderNote(
  settings: ModelSettings,
  note: Note,
  kept: readonly string[],
  signal: AbortSignal,
): Promise<string> {
  const parts: string[] = [];
  const lost: string[] = [];
  // The answer is as long as the part, and protected lines stand there twice.
  for (const part of inParts(note.text, atOnce(settings) / 2)) {
    const own = kept.filter((line) => part.includes(line));
    const task =
      own.length > 0
        ? `${TASK}\nCopy the protected lines letter by letter behind their "- ", each as a line of its own.`
        : TASK;
    const material = {
      Note: part,
      ...(own.length > 0 ? { 'Protected lines': own.join('\n') } : {}),
    };
    const ordered = await askModel(settings, { task, material, signal });
    const missing = leftOut(part, ordered);
    if (missing.length > splitNoteLines(part).length * MOST_LOST) {
      refuse(502, 'El modelo de lenguaje dejó afuera casi toda la nota. Quedó como estaba.');
    }
    parts.push(ordered);
    lost.push(...missing);
  }
  const markdown = withLines(parts.join('\n\n'), kept, note.language);
  const own = new Set([...kept.map((line) => line.trim()), ...headingsOf(note.language)]);
  const { others, moreOthers } = HEADINGS[note.language];
  return withMore(
    markdown,
    lost.filter((line) => !own.has(line)),
    [others, moreOthers],
  );
}

/** Beyond this an answer is none, but a refusal or something else. */
const MOST_LOST = 0.6;

/** Those that a note has from the last time that it was put in order. */
const headingsOf = (language: MailLanguage) => Object.values(HEADINGS[language]).flat();

/** What the model left out or rewrote all the same is put back at the end. */
export function withLines(
  markdown: string,
  kept: readonly string[],
  language: MailLanguage,
): string {
  const { tasks, moreTasks } = HEADINGS[language];
  const lines = new Set(
    markdown
      .split('\n')
      .map((line) => line.replace(/^\s*(?:[-*•]|\d+[.)])\s+(?:\[[ xX]\]\s+)?/, '').trim()),
  );
  const lost = kept.filter((line) => !lines.has(line.trim()));
  return withMore(markdown, lost, [tasks, moreTasks]);
}

/** Lines at the end, under the second heading where the text has the first. */
function withMore(
  markdown: string,
  lines: readonly string[],
  [first, second]: readonly [string, string],
): string {
  if (lines.length === 0) return markdown;
  const heading = plegar(markdown).includes(`## ${plegar(first)}`) ? second : first;
  return `${markdown}\n\n## ${heading}\n${lines.map((line) => `- ${line}`).join('\n')}`;
}
