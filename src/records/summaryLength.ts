/** How long the summary of a recap is to be. */
export type SummaryLength = 'concise' | 'balanced' | 'full';

/** "auto" goes by what was said. */
export const SUMMARY_LENGTHS = ['auto', 'concise', 'balanced', 'full'] as const;
export type LengthChoice = (typeof SUMMARY_LENGTHS)[number];

export const DEFAULT_LENGTH: LengthChoice = 'auto';

/** A length as it was stored, which may be an older one. */
export const normalizarLargo = (stored: string | null | undefined): LengthChoice =>
  SUMMARY_LENGTHS.find((length) => length === stored) ?? DEFAULT_LENGTH;

export interface ContentVariety {
  wordCount: number;
  /** How many of the words that say something are different ones. */
  diversityRatio: number;
  recommended: SummaryLength;
}

/** How much a text holds; null where there is none. */
export function contentVariety(text: string): ContentVariety | null {
  const words = text.trim().split(/\s+/).filter(Boolean);
  if (words.length === 0) return null;
  const telling = words
    .map((word) => word.toLowerCase().replace(/[^a-záéíóúñü]/g, ''))
    .filter((word) => word.length > 3);
  const diversityRatio = telling.length > 0 ? new Set(telling).size / telling.length : 0;
  return { wordCount: words.length, diversityRatio, recommended: lengthFor(words.length) };
}

/** Some ten minutes of talk fit into a few lines, and more than an hour doesn't into a page. */
function lengthFor(words: number): SummaryLength {
  if (words < 1_200) return 'concise';
  return words < 9_000 ? 'balanced' : 'full';
}
