/** Something computed: the braces and what stands between them. */
export interface Field {
  /** Places in the text, both pairs of braces included. */
  from: number;
  to: number;
  /** What is between the braces. */
  content: string;
  /** The variable that it defines, if it does. */
  name: string | null;
  /** What is to be computed. */
  expression: string;
}

/** `text` is a block; what is no text in it, such as a chip, counts for nothing. */
export function fieldsIn(text: string): Field[] {
  if (!text.includes('{{')) return [];
  const places = (braces: RegExp) => Array.from(text.matchAll(braces), ({ index }) => index);
  const closings = places(/\}\}/g);
  const fields: Field[] = [];
  for (const from of places(/\{\{/g)) {
    while (closings[0] !== undefined && closings[0] < from + 2) closings.shift();
    const closing = closings.shift();
    if (closing === undefined) break;
    const content = text
      .slice(from + 2, closing)
      .replaceAll('\0', '')
      .trim();
    if (content) fields.push({ from, to: closing + 2, content, ...readField(content) });
  }
  return fields;
}

/** A definition has a single "=": two of them compare. */
function readField(content: string): Pick<Field, 'name' | 'expression'> {
  const [, name = null, expression = content] =
    /^([A-Za-z_]\w*)\s*=(?!=)\s*(.*)$/s.exec(content) ?? [];
  return { name, expression };
}

/** Whether a text ends between braces that are still open. */
export const endsInField = (text: string) => text.lastIndexOf('{{') > text.lastIndexOf('}}');
