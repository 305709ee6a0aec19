import { splitSentences } from '../../src/records/lines/outline';

const LINK = /\[([^[\]]*)\]\([^()]*\)/g;

/**
 * What a line of a digest says of each project that it names. A day is told in one paragraph, whomever its sentences are
 * about, and a sentence may list what was decided for several: each project has its own sentences, and of lists its own
 * items.
 */
export function toldOf(
  line: string,
  named: (text: string) => readonly number[],
): { project: number; text: string }[] {
  const listed = line.replace(/(\]\([^()]*\))(?:, | y | and )(?=\[)/g, '$1; ');
  return splitSentences(listed.replace(LINK, '$1')).flatMap(({ text }) =>
    named(text).map((project) => ({
      project,
      text: itemsOf(text, (item) => named(item).includes(project)),
    })),
  );
}

function itemsOf(sentence: string, isOwn: (item: string) => boolean): string {
  const [, lead = '', list = '', end = ''] = /^([^:;]*: )?(.*?)([.…]?)$/s.exec(sentence) ?? [];
  const items = list.split('; ');
  const own = items.filter(isOwn);
  if (own.length === 0 || own.length === items.length) return sentence;
  // "There were 5 meetings" isn't true of one of them.
  return `${/\d/.test(lead) ? '' : lead}${own.join('; ')}${end}`;
}
