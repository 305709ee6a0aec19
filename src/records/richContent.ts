/** The blocks of a stored rich text, or null where it is HTML, also HTML that merely begins with "[". */
export function blocksOf(content: string): unknown[] | null {
  if (!content.trimStart().startsWith('[')) return null;
  try {
    const value: unknown = JSON.parse(content);
    return Array.isArray(value) ? value : null;
  } catch {
    return null;
  }
}
