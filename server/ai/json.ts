/** Beyond this the text is no JSON with a word before it. */
const MOST_BEGINNINGS = 100;

/**
 * The largest JSON value that a text holds. Models put words around it, comments into it and commas after the last of
 * a list, and break lines within a text.
 */
export function jsonIn(text: string): unknown {
  let found: { value: unknown; length: number } | undefined;
  let at = text.search(/[[{]/);
  for (let tries = 0; at >= 0 && tries < MOST_BEGINNINGS; tries += 1) {
    const end = endOf(text, at);
    const value = end === null ? undefined : parsed(text.slice(at, end));
    const length = value === undefined ? 0 : (end ?? 0) - at;
    if (length > (found?.length ?? 0)) found = { value, length };
    const from = at + Math.max(1, length);
    const next = text.slice(from).search(/[[{]/);
    at = next < 0 ? -1 : from + next;
  }
  return found?.value;
}

/** Texts, comments, commas before an end, and brackets. Addresses have their // inside of a text. */
const TOKENS = /"[^"\\]*(?:\\[\s\S][^"\\]*)*"|\/\/[^\n]*|\/\*[\s\S]*?\*\/|[[\]{}]/g;

function endOf(text: string, start: number): number | null {
  let depth = 0;
  TOKENS.lastIndex = start;
  for (let token = TOKENS.exec(text); token; token = TOKENS.exec(text)) {
    if (/^[[{]$/.test(token[0])) depth += 1;
    else if (/^[\]}]$/.test(token[0])) depth -= 1;
    if (depth === 0) return TOKENS.lastIndex;
  }
  return null;
}

const CONTROLS: Record<string, string> = { '\n': '\\n', '\r': '\\r', '\t': '\\t' };

function parsed(text: string): unknown {
  const bare = text.replace(TOKENS, (token) => {
    if (token.startsWith('"')) return token.replace(/[\n\r\t]/g, (sign) => CONTROLS[sign] ?? '');
    return token.startsWith('/') ? '' : token;
  });
  const strict = bare.replace(/("[^"\\]*(?:\\.[^"\\]*)*")|,(?=\s*[\]}])/g, (_, word) => word ?? '');
  try {
    return JSON.parse(strict);
  } catch {
    return undefined;
  }
}
