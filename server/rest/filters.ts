import { z } from 'zod';
import { column, join, type SqlText, sql } from '../database/sql';
import { refuse } from '../refusal';
import { isUuid } from '../rights';
import type { ColumnType, Table } from './tables';

const comparisons = new Map([
  ['eq', sql`=`],
  ['neq', sql`<>`],
  ['lt', sql`<`],
  ['lte', sql`<=`],
  ['gt', sql`>`],
  ['gte', sql`>=`],
]);

/** Deeper ones are nobody's honest question, and would wear out the database's stack. */
const MAX_DEPTH = 5;

/** The part of an address that chooses rows. */
export function readFilters(table: Table, query: URLSearchParams): SqlText[] {
  const notFilters = new Set(['select', 'order', 'limit', 'offset']);
  return [...query]
    .filter(([name]) => !notFilters.has(name))
    .map(([name, condition]) =>
      isGroup(name) ? readGroup(table, name, condition, 1) : readComparison(table, name, condition),
    );
}

/** "date.desc,closed_at.asc.nullslast" */
export function readOrder(table: Table, order: string | null): SqlText {
  if (!order) return sql``;
  const parts = order.split(',').map((part) => {
    const [, name = '', descending, nulls] =
      /^(\w+)(?:\.(?:asc|(desc)))?(?:\.nulls(first|last))?$/.exec(part) ??
      refuse(400, `No se entiende el orden "${part}".`);
    const direction = descending ? sql`desc` : sql`asc`;
    const place = nulls === 'first' ? sql`nulls first` : sql`nulls last`;
    return sql`${find(table, name).value} ${direction} ${nulls ? place : sql``}`;
  });
  return sql`order by ${join(parts, ', ')}`;
}

export function readSelection(table: Table, select: string | null): SqlText {
  const names = !select || select === '*' ? [...table.keys()] : select.split(',');
  const columns = names.map(
    (name) => sql`${find(table, name.trim()).value} as ${column(name.trim())}`,
  );
  return join(columns, ', ');
}

function isGroup(name: string): boolean {
  return /^(not\.)?(and|or)$/.test(name);
}

/** "(a.is.null,and(b.lt.3,c.gt.2))" */
function readGroup(table: Table, name: string, text: string, depth: number): SqlText {
  const inside = /^\((.*)\)$/s.exec(text)?.[1];
  if (!inside || depth > MAX_DEPTH) return refuse(400, `No se entiende el filtro "${name}".`);
  const conditions = splitList(inside).map((part) => {
    const [, group, content = ''] = /^((?:not\.)?(?:and|or))(\(.*\))$/s.exec(part) ?? [];
    if (group) return readGroup(table, group, content, depth + 1);
    const end = part.indexOf('.');
    return readComparison(table, part.slice(0, end), part.slice(end + 1));
  });
  const all = join(conditions, name.endsWith('and') ? ' and ' : ' or ');
  return name.startsWith('not.') ? sql`not (${all})` : sql`(${all})`;
}

/** "gte.2027-01-01", "not.is.null", "in.(1,2)" */
function readComparison(table: Table, name: string, condition: string): SqlText {
  const [, not, operator = '', operand = ''] = /^(not\.)?(\w+)\.(.*)$/s.exec(condition) ?? [];
  const compared = compare(table, name, operator, operand);
  return not ? sql`not (${compared})` : compared;
}

function compare(table: Table, name: string, operator: string, operand: string): SqlText {
  const { value, type } = find(table, name);
  const comparison = comparisons.get(operator);
  if (comparison) return sql`${value} ${comparison} ${readValue(type, operand)}`;
  if (operator === 'is' && operand === 'null') return sql`${value} is null`;
  const list = operator === 'in' && /^\((.*)\)$/s.exec(operand)?.[1];
  if (!list) return refuse(400, `No se entiende el filtro de "${name}".`);
  const values = splitList(list).map((each) => sql`${readValue(type, each)}`);
  return sql`${value} in (${join(values, ', ')})`;
}

function find(table: Table, name: string): { value: SqlText; type: ColumnType } {
  const found = table.get(name);
  if (!found) return refuse(400, `No existe la columna "${name}".`);
  return typeof found === 'string' ? { value: column(name), type: found } : found;
}

const readers: Record<ColumnType, (text: string) => string | number | null> = {
  id: (text) => (isUuid(text) ? text : null),
  day: (text) => (z.iso.date().safeParse(text).success ? text : null),
  // A time without a zone is meant in UTC, whatever the database's own zone.
  moment(text) {
    const time = new Date(/T[^Z+-]*$/.test(text) ? `${text}Z` : text);
    return /^\d{4}-/.test(text) && !Number.isNaN(time.getTime()) ? time.toISOString() : null;
  },
  number: (text) => (/^-?\d{1,15}(\.\d+)?$/.test(text) ? Number(text) : null),
  text: (text) => (text.includes('\0') ? null : text),
  json: () => null,
};

function readValue(type: ColumnType, written: string): string | number {
  const quoted = /^"(.*)"$/s.exec(written)?.[1];
  const text = quoted?.replaceAll(/\\(.)/gs, '$1') ?? written;
  return readers[type](text) ?? refuse(400, `"${text}" no vale en ese filtro.`);
}

/** Splits at the commas that stand in no parentheses and no quotes. */
function splitList(text: string): string[] {
  const parts = [''];
  let depth = 0;
  for (const [piece] of text.matchAll(/"(?:[^"\\]|\\.)*"|./gs)) {
    if (piece === '(') depth += 1;
    if (piece === ')') depth -= 1;
    if (piece === ',' && depth === 0) parts.push('');
    else parts[parts.length - 1] += piece;
  }
  return parts;
}
