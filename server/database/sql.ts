/**
 * SQL text with its values kept apart. Whatever is written inside `${}` travels as a parameter,
 * unless it is itself a piece made by `sql`, `column` or `columns`, which is joined in place.
 */
export class SqlText {
  constructor(
    readonly parts: readonly string[],
    readonly values: readonly unknown[],
  ) {}

  toQuery(): { text: string; values: unknown[] } {
    const values: unknown[] = [];
    return { text: write(this, values), values };
  }
}

export function sql(parts: TemplateStringsArray, ...values: unknown[]): SqlText {
  return new SqlText(parts, values);
}

/** A column or table name chosen by code, never by a caller's text. */
export function column(name: string): SqlText {
  if (!/^[a-z_][a-z0-9_]*$/.test(name)) throw new Error(`Not a column name: ${name}`);
  return new SqlText([`"${name}"`], []);
}

/** Joins pieces, for instance a list of conditions with `and`. */
export function join(pieces: readonly SqlText[], separator: string): SqlText {
  if (pieces.length === 0) return new SqlText([''], []);
  const between = pieces.slice(1).map(() => separator);
  return new SqlText(['', ...between, ''], pieces);
}

/** `name = $1, settings = $2` from the fields that are there; a missing field stays as it was. */
export function assignments(fields: Record<string, unknown>): SqlText {
  const given = Object.entries(fields).filter(([, value]) => value !== undefined);
  return join(
    given.map(([name, value]) => sql`${column(name)} = ${value}`),
    ', ',
  );
}

/** A value for a json or jsonb column. */
export function json(value: unknown): SqlText {
  return sql`${storableJson(value ?? null)}::jsonb`;
}

export const storableJson = (value: unknown): string => asStorable(JSON.stringify(value));

/** Half of a sign is escaped, and so may a whole one be. */
const ESCAPED = /\\(u0000|ud[89ab]..\\ud[c-f]..|ud[89a-f]..|.)/gi;

/**
 * A JSON text without what the database can't read: the zero character, and half of a sign, as a text that was cut in
 * an emoji ends with. A column of the type "json" takes them, and then fails whoever looks into it.
 */
export const asStorable = (json: string): string =>
  json.replace(ESCAPED, (found, what: string) => {
    if (what.length === 1 || what.length > 5) return found;
    return what === 'u0000' ? '' : '\ufffd';
  });

/** Of what people write, too: texts that are copied out of PDFs and terminals hold some. */
function withoutZeros(value: unknown): unknown {
  if (typeof value === 'string') return value.includes('\0') ? value.replaceAll('\0', '') : value;
  return Array.isArray(value) ? value.map(withoutZeros) : value;
}

function write(piece: SqlText, values: unknown[]): string {
  let text = piece.parts[0] ?? '';
  piece.values.forEach((value, index) => {
    if (value instanceof SqlText) {
      text += write(value, values);
    } else {
      values.push(withoutZeros(value));
      text += `$${values.length}`;
    }
    text += piece.parts[index + 1] ?? '';
  });
  return text;
}
