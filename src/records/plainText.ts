/** The words of a stored rich text, blocks or HTML, as one line. */
export function plainTextOfContent(content: string | null | undefined): string {
  const text = (content ?? '').trim();
  if (!/^[[{]/.test(text)) return htmlToPlainText(text);
  try {
    return oneLine(wordsIn(JSON.parse(text)).join(' '));
  } catch {
    return htmlToPlainText(text);
  }
}

export const htmlToPlainText = (html: string) => oneLine(html.replace(/<[^>]*>/g, ' '));

const oneLine = (text: string) => text.replace(/\s+/g, ' ').trim();

/** Lines lie in blocks, blocks in one another, and the cells of a table in its rows. */
function wordsIn(node: unknown): string[] {
  if (Array.isArray(node)) return node.flatMap(wordsIn);
  if (typeof node !== 'object' || node === null) return [];
  const { type, text, content, rows, cells, children } = node as Record<string, unknown>;
  if (type === 'text') return typeof text === 'string' ? [text] : [];
  return [content, rows, cells, children].flatMap(wordsIn);
}
