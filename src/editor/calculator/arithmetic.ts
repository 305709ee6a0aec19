/**
 * Numbers, truth values and their operators, with the meaning and the strictness that these have in
 * JavaScript; nothing else of it.
 */
export type Value = number | boolean;

type Operation = (left: Value, right: Value) => Value;

/** From the loosest binding to the tightest; each level reads from left to right. */
const LEVELS: Record<string, Operation>[] = [
  { ',': (_, right) => right },
  { '||': (left, right) => left || right },
  { '&&': (left, right) => left && right },
  { '|': (left, right) => Number(left) | Number(right) },
  { '&': (left, right) => Number(left) & Number(right) },
  {
    '==': (left, right) => Number(left) === Number(right),
    '!=': (left, right) => Number(left) !== Number(right),
    '===': (left, right) => left === right,
    '!==': (left, right) => left !== right,
  },
  {
    '<': (left, right) => left < right,
    '>': (left, right) => left > right,
    '<=': (left, right) => left <= right,
    '>=': (left, right) => left >= right,
  },
  {
    '<<': (left, right) => Number(left) << Number(right),
    '>>': (left, right) => Number(left) >> Number(right),
    '>>>': (left, right) => Number(left) >>> Number(right),
  },
  {
    '+': (left, right) => Number(left) + Number(right),
    '-': (left, right) => Number(left) - Number(right),
  },
  {
    '*': (left, right) => Number(left) * Number(right),
    '/': (left, right) => Number(left) / Number(right),
  },
];

const PREFIXES: Record<string, (value: Value) => Value> = {
  '+': (value) => Number(value),
  '-': (value) => -Number(value),
  '!': (value) => !value,
};

/** Operators are read longest first, so that "--" is one, which means nothing here. */
const TOKEN =
  /\s*(?:(\d+\.?\d*|\.\d+|true|false)|(>>>|===|!==|\*\*|\+\+|--|&&|\|\||[=!<>]=|<<|>>|[-+*/<>&|!,()]))/y;

/** Throws where the text makes no sense. */
export function calculate(text: string): Value {
  const tokens = tokensOf(text.trimEnd());
  let at = 0;

  const take = (...wanted: string[]) => {
    const token = tokens[at];
    if (token === undefined || !wanted.includes(token)) return null;
    at++;
    return token;
  };

  function level(depth: number): Value {
    const operations = LEVELS[depth];
    if (!operations) return power();
    let value = level(depth + 1);
    for (let sign = take(...Object.keys(operations)); sign; ) {
      value = (operations[sign] as Operation)(value, level(depth + 1));
      sign = take(...Object.keys(operations));
    }
    return value;
  }

  function power(): Value {
    const isSigned = (tokens[at] ?? '') in PREFIXES;
    const base = prefixed();
    if (!take('**')) return base;
    if (isSigned) throw new SyntaxError('A sign before a power');
    return Number(base) ** Number(power());
  }

  function prefixed(): Value {
    const sign = take(...Object.keys(PREFIXES));
    return sign ? (PREFIXES[sign] as (value: Value) => Value)(prefixed()) : primary();
  }

  function primary(): Value {
    if (take('(')) {
      const value = level(0);
      if (!take(')')) throw new SyntaxError('An open parenthesis');
      return value;
    }
    const token = tokens[at++] ?? '';
    if (token === 'true' || token === 'false') return token === 'true';
    if (!/\d/.test(token) || /^0\d/.test(token)) throw new SyntaxError('No number');
    return Number(token);
  }

  const value = level(0);
  if (at < tokens.length) throw new SyntaxError('More than one value');
  return value;
}

function tokensOf(text: string): string[] {
  const tokens: string[] = [];
  TOKEN.lastIndex = 0;
  while (TOKEN.lastIndex < text.length) {
    const found = TOKEN.exec(text);
    if (!found) throw new SyntaxError('No such sign');
    tokens.push(found[1] ?? found[2] ?? '');
  }
  return tokens;
}
