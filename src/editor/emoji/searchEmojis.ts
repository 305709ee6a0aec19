import { emojiKeywordTable } from './emojiKeywordTable';
import { EMOJI_MAX_RESULTS, foldEmojiText } from './trigger';

const rows = emojiKeywordTable.map(({ emoji, keywords }) => ({
  emoji,
  words: foldEmojiText(keywords).split(' '),
}));

/** The emojis that a word means, best first: whole words, then beginnings, then parts of words. */
export function searchEmojis(query: string): string[] {
  const wanted = foldEmojiText(query);
  if (!wanted) return [];
  return rows
    .map(({ emoji, words }) => ({
      emoji,
      score: Math.min(...words.map((word) => scoreOf(word, wanted))),
    }))
    .filter(({ score }) => score < Infinity)
    .sort((a, b) => a.score - b.score)
    .slice(0, EMOJI_MAX_RESULTS)
    .map(({ emoji }) => emoji);
}

function scoreOf(word: string, wanted: string): number {
  const at = word.indexOf(wanted);
  if (at < 0) return Infinity;
  if (word === wanted) return 0;
  return (at === 0 ? 1 : 2) + (word.length - wanted.length) / 100;
}
