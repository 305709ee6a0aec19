import { calculate, type Value } from './arithmetic';
import type { Field } from './fields';

export interface Variable {
  value: Value | string;
  /** How many decimals its results show. */
  decimals: number;
  /** Its results are shown in thousands, millions… */
  compact: boolean;
}

export type Variables = ReadonlyMap<string, Variable>;

const UNITS: Record<string, number> = { K: 1e3, M: 1e6, MM: 1e9 };
const MAGNITUDE = /(?<!\w)(\d+(?:[.,]\d+)?)(MM|M|K)(\d*)/gi;
const NAME = /(?<!\w)[A-Za-z_]\w*/g;

/** Percentages that are a factor or a share of a whole. */
const TIMES_WHOLE = /\*\s*100\s*%/g;
const WHOLE_TIMES = /(?<![\d.,])100\s*%\s*\*/g;
const OVER_WHOLE = /\/\s*100\s*%/g;

/** The variables of a document, whose fields come in their order. */
export function collectVariables(fields: readonly Field[]): Variables {
  const variables = new Map<string, Variable>();
  for (const { name, expression } of fields) {
    if (!name) continue;
    const text = quotedText(expression);
    const value = text ?? evaluate(expression, variables);
    if (value === null) continue;
    const form = text === null ? formOf(expression, variables) : { decimals: 0, compact: false };
    variables.set(name, { value, ...form });
  }
  return variables;
}

/** What stands between quotes. */
export function quotedText(expression: string): string | null {
  const [, single, double] = /^(?:'([^']*)'|"([^"]*)")$/.exec(expression.trim()) ?? [];
  return single ?? double ?? null;
}

/** Null where there is no result. */
export function evaluate(expression: string, variables: Variables): Value | null {
  const sum = expression
    .replace(MAGNITUDE, (_, amount: string, unit: string, rest: string) =>
      String(Number(amount.replace(',', '.')) * (UNITS[unit.toUpperCase()] ?? 1) + Number(rest)),
    )
    .replaceAll('^', '**')
    .replace(NAME, (name) => written(variables.get(name)?.value) ?? name)
    .replace(TIMES_WHOLE, '* 1')
    .replace(WHOLE_TIMES, '1 *')
    .replace(OVER_WHOLE, '/ 100')
    .replaceAll('%', '/100');
  try {
    const value = calculate(sum);
    return typeof value === 'boolean' || Number.isFinite(value) ? value : null;
  } catch {
    return null;
  }
}

/** A sign stays with its number, whatever stands around it. */
const written = (value: Variable['value'] | undefined) =>
  typeof value === 'number' && value < 0 ? `(${value})` : value?.toString();

export const namesIn = (expression: string): string[] => expression.match(NAME) ?? [];

/** How results are shown: like the numbers and variables that they come from. */
export function formOf(
  expression: string,
  variables: Variables,
): Pick<Variable, 'decimals' | 'compact'> {
  const named = namesIn(expression).flatMap((name) => variables.get(name) ?? []);
  const written = Array.from(
    expression.matchAll(/(?<!\w)\d+\.(\d+)(?!\w)/g),
    ([, fraction = '']) => fraction.length,
  );
  return {
    decimals: Math.max(0, ...written, ...named.map(({ decimals }) => decimals)),
    compact: /\d(?:MM|M|K)(?!\w)/i.test(expression) || named.some(({ compact }) => compact),
  };
}

export const isPercentage = (expression: string): boolean =>
  /^[\d.,KMkm\s]+%\s*$/.test(expression) ||
  [TIMES_WHOLE, WHOLE_TIMES, OVER_WHOLE].some((pattern) => expression.search(pattern) >= 0);
