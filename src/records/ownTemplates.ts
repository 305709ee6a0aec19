import { mergePlainText } from './mergeContents';
import type { DocTemplate } from './workspace';

/** A template that a workspace wrote itself, among those to choose from. */
export type OwnTemplate = DocTemplate & { emoji: string; custom: true };

/** One as it is being written; a new one has no id yet. */
export type TemplateDraft = Partial<DocTemplate>;

const NEW_EMOJI = '✨';

/** What a workspace has stored, as far as it can be used; older entries may lack a part. */
export function ownTemplates(stored: unknown, most: number): OwnTemplate[] {
  const entries: readonly TemplateDraft[] = Array.isArray(stored) ? stored : [];
  return entries
    .filter((entry): entry is DocTemplate => Boolean(entry?.id && entry.label))
    .slice(0, most)
    .map((entry) => ({ ...entry, emoji: entry.emoji || NEW_EMOJI, custom: true }));
}

interface Rules {
  most: number;
  /** What the id of a new one begins with. */
  prefix: string;
  /** The template as it was when the draft began. */
  before?: TemplateDraft;
  now?: number;
}

/** The list with a draft in it; null where the draft lacks its name or structure. */
export function withTemplate(
  list: readonly DocTemplate[],
  { id, label = '', structure = '', instruction }: TemplateDraft,
  { most, prefix, before, now = Date.now() }: Rules,
): { list: DocTemplate[]; id: string } | null {
  const written = {
    label: label.trim(),
    structure: structure.trim(),
    ...(instruction !== undefined && { instruction: instruction.trim() }),
  };
  if (!written.label || !written.structure) return null;
  const known = list.find((entry) => entry.id === id);
  if (known) {
    const united = { ...known, ...(before ? withOthersWords(written, before, known) : written) };
    const changed = list.map((entry) => (entry === known ? united : entry));
    return { list: changed, id: known.id };
  }
  const made = { id: `${prefix}${now}`, emoji: NEW_EMOJI, ...written };
  return { list: [...list, made].slice(-most), id: made.id };
}

/** What somebody made of a template, with what others have written in it since it was like `before`. */
function withOthersWords<Own extends TemplateDraft>(
  own: Own,
  before: TemplateDraft,
  others: TemplateDraft,
): Own {
  const united = (field: 'structure' | 'instruction') =>
    mergePlainText(own[field] ?? '', before[field] ?? '', others[field] ?? '');
  return {
    ...own,
    label: own.label === before.label ? others.label : own.label,
    structure: united('structure'),
    ...(own.instruction !== undefined && { instruction: united('instruction') }),
  };
}

/** Three lists of templates that a workspace keeps for everybody who writes in it. */
export const TEMPLATE_LISTS = ['recap_templates', 'doc_templates', 'report_templates'] as const;

/** Letters of what is united at once: others have changed one or two of them meanwhile, and all hold up everybody. */
const MOST_UNITED = 50_000;

const wordsOf = ({ label, structure, instruction }: DocTemplate) =>
  JSON.stringify([label, structure, instruction]);

/** A list that somebody changed, with what others have made of the one that it grew from. */
export function withOthersTemplates(
  base: readonly DocTemplate[],
  others: readonly DocTemplate[],
  own: readonly DocTemplate[],
): DocTemplate[] {
  const idIn = (list: readonly DocTemplate[]) => new Map(list.map((each) => [each.id, each]));
  const [before, theirs, mine] = [idIn(base), idIn(others), idIn(own)];
  const isMine = (each: DocTemplate) => {
    const known = before.get(each.id);
    return !known || wordsOf(known) !== wordsOf(each);
  };
  let room = MOST_UNITED;
  const unite = (written: DocTemplate, known: DocTemplate, each: DocTemplate) => {
    const isChanged = wordsOf(known) !== wordsOf(each);
    if (!isChanged || room < 0) return written;
    for (const version of [written, known, each]) room -= wordsOf(version).length;
    return withOthersWords(written, known, each);
  };
  const kept = others.flatMap((each) => {
    const [written, known] = [mine.get(each.id), before.get(each.id)];
    if (!written) return known ? [] : each;
    if (!isMine(written)) return each;
    return known ? unite(written, known, each) : written;
  });
  return [...kept, ...own.filter((each) => !theirs.has(each.id) && isMine(each))];
}
