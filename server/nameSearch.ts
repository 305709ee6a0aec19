import { type SqlText, sql } from './database/sql';

const accented = 'áàäâãéèëêíìïîóòöôõúùüûñç';
const plain = 'aaaaaeeeeiiiiooooouuuunc';

/** Whether a name holds a text, whatever their case and accents. */
export function nameHolds(name: SqlText, text: string): SqlText {
  return sql`position(${folded(sql`${text.trim()}::text`)} in ${folded(name)}) > 0`;
}

function folded(text: SqlText): SqlText {
  return sql`translate(lower(${text}), ${accented}, ${plain})`;
}
