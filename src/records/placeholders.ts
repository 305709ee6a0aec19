/**
 * What a language model writes where it has nothing to say, as in "- Llamar a Ana — sin definir". The text of
 * a summary is cleaned again with every piece that arrives, so each line is looked at from its last dash on.
 */
const PLACEHOLDER = [
  'null|undefined|none|nil|n/?a|s/d|tbd|desconocido',
  'sin\\s+(?:definir|asignar|responsable|fecha|especificar)',
  'no\\s+(?:definido|asignado|especificado)',
  '(?:por|a|pendiente\\s+de)\\s+definir',
].join('|');

const ANYWHERE = new RegExp(PLACEHOLDER, 'i');
const ALONE = new RegExp(`^(?:${PLACEHOLDER})$`, 'i');
/** One or more of them and nothing else. */
const ONLY = new RegExp(
  `^[ \\t]*(?:${PLACEHOLDER})(?:(?:[ \\t]*[,;·][ \\t]*|[ \\t]+)(?:${PLACEHOLDER}))*[ \\t]*$`,
  'i',
);

const DASHES = /[—–→]|(?<!\S)->?/g;
const DASHES_IN_HTML = /[—–→]|&[mn]dash;|(?<![^\s>])->?/g;

const LIST_ITEM = /^\s{0,3}(?:[-*·+→]|\d+\.)\s/;
const LABEL = /^\s{0,3}(?:\*\*[^*\n]{1,60}\*\*|[\p{L} ]{1,40}:)/u;

export function stripPlaceholderValues(text: string): string {
  return ANYWHERE.test(text) ? text.split('\n').map(cleanLine).join('\n') : text;
}

/** Cleans a text that grows: only the line that isn't finished yet is cleaned again. */
export function placeholderStripper(): (more: string) => string {
  let finished = '';
  let finishedAndClean = '';
  let last = '';
  let found = false;
  return (more) => {
    const lines = (last + more).split('\n');
    last = lines.pop() ?? '';
    for (const line of lines) {
      found ||= ANYWHERE.test(line);
      finished += `${line}\n`;
      finishedAndClean += `${cleanLine(line)}\n`;
    }
    return found || ANYWHERE.test(last) ? finishedAndClean + cleanLine(last) : finished + last;
  };
}

function cleanLine(line: string): string {
  if (!LIST_ITEM.test(line) && !LABEL.test(line)) return line;
  const inside = withoutParenthesis(line.trimEnd());
  return (withoutTail(inside, DASHES) ?? inside).trimEnd();
}

function withoutParenthesis(line: string): string {
  const open = line.endsWith(')') ? line.lastIndexOf('(') : -1;
  return open >= 0 && ALONE.test(line.slice(open + 1, -1)) ? line.slice(0, open).trimEnd() : line;
}

/** The text up to its last dash, where nothing but placeholders follows it. */
function withoutTail(text: string, dashes: RegExp): string | null {
  const dash = [...text.matchAll(dashes)].at(-1);
  if (!dash) return null;
  return ONLY.test(text.slice(dash.index + dash[0].length)) ? text.slice(0, dash.index) : null;
}

/** The same at the end of the paragraphs, list items, headings and cells of an HTML text. */
export function stripPlaceholderValuesHtml(html: string): string {
  if (!ANYWHERE.test(html)) return html;
  return html
    .split(/(<\/(?:p|li|h[1-6]|td)>)/i)
    .map((piece, index, pieces) => {
      const isBeforeClosing = index % 2 === 0 && index < pieces.length - 1;
      const kept = isBeforeClosing ? withoutTail(piece, DASHES_IN_HTML) : null;
      return kept === null ? piece : withoutBlanksAtEnd(kept);
    })
    .join('');
}

function withoutBlanksAtEnd(text: string): string {
  let end = text.length;
  while (text[end - 1] === ' ' || text[end - 1] === '\t') end--;
  return text.slice(0, end);
}
