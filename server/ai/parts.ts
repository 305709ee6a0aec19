/** A long text in parts that a model can read, cut where a line ends, else a sentence. */
export function inParts(text: string, most: number): string[] {
  const count = Math.ceil(text.length / most);
  // Parts of one length: a last one of two lines would say little.
  const size = Math.ceil(text.length / Math.max(1, count));
  const parts: string[] = [];
  let rest = text;
  while (rest.length > most) {
    const part = rest.slice(0, Math.min(most, size + 500));
    const end = Math.max(part.lastIndexOf('\n'), part.lastIndexOf('. ') + 1);
    const cut = end > size / 2 ? end : part.length;
    parts.push(rest.slice(0, cut).trim());
    rest = rest.slice(cut);
  }
  return [...parts, rest.trim()].filter(Boolean);
}
