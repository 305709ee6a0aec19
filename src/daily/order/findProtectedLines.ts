import { normalizarNombre } from '../../records/names';

const BULLET = /^\s*(?:-+|[*•]|\d+[.)])\s+/;
const TASK_MARKER = /^(?:✅|☑️|✔️)\s*/u;

const keyOf = (text: string) =>
  normalizarNombre(text.trim().replace(TASK_MARKER, '')).replace(/[\s.,;:!?…]+$/, '');

/** The lines of a note that are tasks already, whole or in one of their sentences. */
export function findProtectedLines(text: string, taskTexts: Iterable<string>): string[] {
  const tasks = new Set([...taskTexts].map(keyOf).filter(Boolean));
  return text
    .split('\n')
    .map((line) => line.replace(BULLET, '').trim())
    .filter((line) =>
      [line, ...line.split(/(?<=[.!?])\s+/)].some((part) => tasks.has(keyOf(part))),
    );
}
