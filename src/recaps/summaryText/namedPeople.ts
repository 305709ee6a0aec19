import { normalizarNombre } from '../../records/names';

const HEADING = /^ {0,3}#{1,6}\s+(.*)$/;
const IS_ABOUT_PEOPLE = /^(?:personas nombradas|people named)/i;
const NAMED = /^\s*[·*-]\s*([^—(]*)/;

/** Takes out who stands twice among the named people of a summary; the fuller name stays. */
export function dedupeNamedPeople(text: string): string {
  const lines: string[] = [];
  let seen: { words: string[]; at: number }[] | null = null;
  for (const line of text.split('\n')) {
    const heading = HEADING.exec(line);
    if (heading) seen = IS_ABOUT_PEOPLE.test(heading[1] ?? '') ? [] : null;
    const named = seen && !heading ? NAMED.exec(line)?.[1] : undefined;
    const words = normalizarNombre(named?.replaceAll('**', '')).split(' ').filter(Boolean);
    const known = words.length > 0 && seen?.find((other) => isSamePerson(other.words, words));
    if (!known) {
      if (words.length > 0) seen?.push({ words, at: lines.length });
      lines.push(line);
    } else if (words.length > known.words.length) {
      known.words = words;
      lines[known.at] = line;
    }
  }
  return lines.join('\n');
}

function isSamePerson(a: readonly string[], b: readonly string[]): boolean {
  if (a.join(' ') === b.join(' ')) return true;
  const isOneFirstName = (a.length === 1) !== (b.length === 1);
  return isOneFirstName && a[0] === b[0];
}

const LONGEST_NAME = 40;

/** Whom a summary lists as named. */
export function namedPeopleOf(summary: string | null | undefined): string[] {
  const lines = (summary ?? '').split('\n');
  const start = lines.findIndex((line) =>
    /^##\s*(?:personas nombradas|people named)\s*$/i.test(line),
  );
  if (start < 0) return [];
  const end = lines.findIndex((line, index) => index > start && /^##?\s/.test(line));
  return lines
    .slice(start + 1, end < 0 ? undefined : end)
    .map((line) => (NAMED.exec(line)?.[1] ?? '').replaceAll('**', '').trim().replace(/\s+/g, ' '))
    .filter((name) => name && name.length <= LONGEST_NAME);
}
