import {
  BEFORE_OBJECT,
  BEFORE_SOMEBODY,
  BEFORE_TIME,
  isAlsoTime,
  isAlsoWord,
} from '../src/records/lines/wordNames';
import { plegar } from '../src/records/search';
import { type SqlText, sql } from './database/sql';

// Capitals, too: some locales of a PostgreSQL server know the small letter of plain ones alone.
const accented = 'áàäâãéèëêíìïîóòöôõúùüûñçÁÀÄÂÃÉÈËÊÍÌÏÎÓÒÖÔÕÚÙÜÛÑÇ';
const plain = 'aaaaaeeeeiiiiooooouuuunc'.repeat(2);

/** Whether a name holds a text, whatever their case and accents. */
export function nameHolds(name: SqlText, text: string): SqlText {
  return sql`position(${folded(sql`${text.trim()}::text`)} in ${folded(name)}) > 0`;
}

/** The database needs seconds to make out a pattern of a thousand names, and fails at one of some thousands. */
const MOST_LONGER = 300;

/**
 * Whether a long text names somebody or something, in words of their own. Where one of the `longer` names stands it
 * is that one. A name that is also a word counts as `isMeantAsName` has it.
 */
export function isNamedIn(text: SqlText, name: string, longer: readonly string[] = []): SqlText {
  const isWordOf = (words: SqlText) => sql`${words} ~* ${patternOf(name)}`;
  // What stands before it takes a hundred times as long to find: most texts don't have the word at all.
  const namedIn = (words: SqlText) =>
    isAlsoWord(name)
      ? sql`(${isWordOf(words)} and (${words} ~ ${capitalised(name)}
          or ${folded(words)} ~ ${`${BEFORE_SOMEBODY}${plegar(name.trim())}\\M`}))`
      : isWordOf(words);
  if (longer.length === 0) return namedIn(text);
  // A short one finds what goes on after it, too.
  const shortest = [...longer].sort((a, b) => a.length - b.length).slice(0, MOST_LONGER);
  const others = shortest.map(patternOf).join('|');
  return sql`(${namedIn(text)} and ${namedIn(sql`regexp_replace(${text}, ${others}, ' ', 'gi')`)})`;
}

function capitalised(name: string): string {
  const [, first = '', rest = ''] = /^(\[.*?\]|.)(.*)$/u.exec(patternOf(name).slice(2)) ?? [];
  const either = [...BEFORE_TIME].map(
    ([letter = '', ...word]) => `[${letter.toUpperCase()}${letter}]${word.join('')}`,
  );
  const written = `\\m${first.toUpperCase()}${rest}`;
  const whole = `(?:(?<=[[:alnum:]] )${written}|${written}(?!${BEFORE_OBJECT}))`;
  return isAlsoTime(name)
    ? `(?<!\\m(?:${either.join('|')}|[0-9]|[0-9] de)[ -])${whole}(?! [0-9])`
    : whole;
}

function patternOf(name: string): string {
  const letters = [...name.trim().normalize('NFC').toLowerCase()];
  const isLetter = (letter = '') => /[\p{L}\p{N}_]/u.test(letter);
  const pattern = letters.map((letter) => {
    const base = plain[accented.indexOf(letter)] ?? letter;
    const others = [...accented].filter((_, index) => plain[index] === base);
    if (others.length > 0) return `[${base}${others.join('')}]`;
    return isLetter(letter) ? letter : letter.replace(/\S/, '\\$&').replace(/\s/, '\\s+');
  });
  if (isLetter(letters.at(0))) pattern.unshift('\\m');
  if (isLetter(letters.at(-1))) pattern.push('\\M');
  return pattern.join('');
}

function folded(text: SqlText): SqlText {
  return sql`lower(translate(${text}, ${accented}, ${plain}))`;
}
