/** The words of a text that fit, and a sign that it goes on. */
export const wholeWords = (text: string, longest: number): string =>
  text.length > longest ? `${text.slice(0, longest).replace(/\s+\S*$/, '')}…` : text;
