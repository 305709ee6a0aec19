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
  now?: number;
}

/** The list with a draft in it; null where the draft lacks its name or structure. */
export function withTemplate(
  list: readonly DocTemplate[],
  { id, label = '', structure = '', instruction }: TemplateDraft,
  { most, prefix, now = Date.now() }: Rules,
): { list: DocTemplate[]; id: string } | null {
  const written = {
    label: label.trim(),
    structure: structure.trim(),
    ...(instruction !== undefined && { instruction: instruction.trim() }),
  };
  if (!written.label || !written.structure) return null;
  const known = list.find((entry) => entry.id === id);
  if (known) {
    const changed = list.map((entry) => (entry === known ? { ...entry, ...written } : entry));
    return { list: changed, id: known.id };
  }
  const made = { id: `${prefix}${now}`, emoji: NEW_EMOJI, ...written };
  return { list: [...list, made].slice(-most), id: made.id };
}
