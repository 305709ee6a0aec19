import { classifyNote } from '../../src/records/lines/classify';
import { type KnownNames, nameFinder } from '../../src/records/lines/names';
import { type NoteLine, splitNoteLines } from '../../src/records/lines/outline';
import { plegar } from '../../src/records/search';
import { askModel, hasModel, type ModelSettings } from '../ai/model';
import { inParts } from '../ai/parts';

interface Note {
  /** Plain text with its outline. */
  text: string;
  date: string;
  known: KnownNames;
}

/** The lines of a note, word for word, under the project or person that they name. */
export function orderByRules({ text, date, known }: Note): string {
  const find = nameFinder(known);
  const { entities } = classifyNote({ text, date, known });
  const findNew = nameFinder(entities);
  const subjects = new Map<string, string[]>();
  for (const tree of treesOf(splitNoteLines(text))) {
    const words = tree.map((line) => line.text).join('\n');
    const named = [...find(words), ...findNew(words)];
    const subject =
      (['projects', 'orgs', 'people', 'labels'] as const)
        .map((kind) => named.find((each) => each.kind === kind)?.name)
        .find(Boolean) ?? '';
    subjects.set(subject, [...(subjects.get(subject) ?? []), ...tree.map(written)]);
  }
  const others = subjects.get('') ?? [];
  subjects.delete('');
  const rest = others.length > 0 && subjects.size > 0 ? ['', '## Lo demás', ...others] : others;
  return [...[...subjects].flatMap(([name, lines]) => ['', `## ${name}`, ...lines]), ...rest]
    .join('\n')
    .trim();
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

const TASK = `Put the note of a day in order. Answer in Markdown and in its own language: "## " for each subject, "- " for its lines, first what happened, then what was decided, then what there is to do.
Keep all that it says, and links and emojis as they are; mend only what is mistyped. Add nothing.`;

/** A note put in order, as Markdown. Lines that are tasks already come back word for word. */
export async function orderNote(
  settings: ModelSettings,
  note: Note,
  kept: readonly string[],
  signal: AbortSignal,
): Promise<string> {
  if (!hasModel(settings)) return orderByRules(note);
  const parts: string[] = [];
  for (const part of inParts(note.text)) {
    const own = kept.filter((line) => part.includes(line));
    const task =
      own.length > 0
        ? `${TASK}\nCopy the protected lines letter by letter, each as a line of its own.`
        : TASK;
    const material = {
      Note: part,
      ...(own.length > 0 ? { 'Protected lines': own.join('\n') } : {}),
    };
    parts.push(await askModel(settings, { task, material, signal }));
  }
  return withLines(parts.join('\n\n'), kept);
}

/** What the model left out or rewrote all the same is put back at the end. */
export function withLines(markdown: string, kept: readonly string[]): string {
  const lines = new Set(
    markdown
      .split('\n')
      .map((line) => line.replace(/^\s*(?:[-*•]|\d+[.)])\s+(?:\[[ xX]\]\s+)?/, '').trim()),
  );
  const lost = kept.filter((line) => !lines.has(line.trim()));
  return lost.length > 0
    ? `${markdown}\n\n## ${plegar(markdown).includes('## tareas') ? 'Más tareas' : 'Tareas'}\n${lost.map((line) => `- ${line}`).join('\n')}`
    : markdown;
}
