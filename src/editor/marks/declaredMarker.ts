import type { MarkClass } from './types';

/** The emoji with which somebody declares what a line is. */
export interface DeclaredMarker {
  cls: MarkClass;
  /** Where the emoji begins in the line, and where it ends with the blanks after it. */
  from: number;
  to: number;
  /** What else the line says. */
  resto: string;
}

const CLASSES: Record<string, MarkClass> = {
  '✅': 'T',
  '☑\ufe0f': 'T',
  '✔\ufe0f': 'T',
  '📌': 'D',
  '🏁': 'M',
  '⏰': 'R',
  '⏱\ufe0f': 'R',
  '🔔': 'R',
};

const MARKER = new RegExp(
  `^([\\s\\u200b]*(?:[-*•]|\\d+[.)])?[ \\t]*)(${Object.keys(CLASSES).join('|')})[ \\t]*`,
);

/** `beginning` is the text before the first format, chip or formula of a line, `whole` all its text. */
export function declaredMarker(beginning: string, whole = beginning): DeclaredMarker | null {
  const [marked = '', before = '', emoji = ''] = MARKER.exec(beginning) ?? [];
  const cls = CLASSES[emoji];
  if (!cls) return null;
  return { cls, from: before.length, to: marked.length, resto: whole.slice(marked.length).trim() };
}
