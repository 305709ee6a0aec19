interface Span {
  start: number;
  end: number;
}

/** Who speaks during most of a span, or -1 where nobody does. */
export function hablanteConMasSolape(
  span: Span,
  segments: readonly (Span & { speaker: number })[],
): number {
  let longest = { speaker: -1, overlap: 0 };
  for (const { start, end, speaker } of segments) {
    const overlap = Math.min(span.end, end) - Math.max(span.start, start);
    if (overlap > longest.overlap) longest = { speaker, overlap };
  }
  return longest.speaker;
}
