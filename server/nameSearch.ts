import { type SqlText, sql } from './database/sql';

const accented = 'áàäâãéèëêíìïîóòöôõúùüûñç';
const plain = 'aaaaaeeeeiiiiooooouuuunc';

/** Whether a name holds a text, whatever their case and accents. */
export function nameHolds(name: SqlText, text: string): SqlText {
  return sql`position(${folded(sql`${text.trim()}::text`)} in ${folded(name)}) > 0`;
}

/** Whether a text names somebody or something, in words of their own. */
export function isNamedIn(text: SqlText, name: string): SqlText {
  const word = /[\p{L}\p{N}_]/u;
  const start = word.test(name.trim().at(0) ?? '') ? '\\m' : '';
  const end = word.test(name.trim().at(-1) ?? '') ? '\\M' : '';
  const escaped = name.trim().replace(/[^\p{L}\p{N}\s_]/gu, '\\$&');
  const pattern = sql`(${start} || ${folded(sql`${escaped}::text`)} || ${end})`;
  return sql`(${nameHolds(text, name)} and ${folded(text)} ~ ${pattern})`;
}

function folded(text: SqlText): SqlText {
  return sql`translate(lower(${text}), ${accented}, ${plain})`;
}
