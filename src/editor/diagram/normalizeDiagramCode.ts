const FENCE = /^(?:```|~~~)[ \t]*[\w-]*[ \t]*\n([\s\S]*?)\n?[ \t]*(?:```|~~~)$/;

/** The text of a diagram as its renderer takes it, however it was pasted or stored. */
export function normalizeDiagramCode(value: unknown): string {
  const text = String(value ?? '')
    .replace(/\r\n?|[\u2028\u2029]/g, '\n')
    .replace(/[\u200b-\u200d\ufeff]/g, '')
    .replace(/[\u00a0\u202f\u2007]/g, ' ');
  const body = FENCE.exec(text.trim())?.[1] ?? text;
  return withRealLineBreaks(body)
    .replace(/\\+[ \t]*$/gm, '')
    .replace(/[ \t]+$/gm, '')
    .trim();
}

/** A text on one line may have its line breaks written out, as programs store them. */
function withRealLineBreaks(text: string): string {
  if (text.includes('\n') || !text.includes('\\n')) return text;
  return text.replaceAll('\\r', '').replaceAll('\\t', '  ').replaceAll('\\n', '\n');
}
