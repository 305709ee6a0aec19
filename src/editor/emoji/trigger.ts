export const EMOJI_MAX_RESULTS = 8;

/** A colon that begins a word, then the letters of the search, at the end of a text. */
export const EMOJI_TRIGGER = /(?:^|[\s([{"'¡¿—–-]):([\p{L}\p{N}_+-]{1,24})$/u;

/** A search that is being typed: it stands from the colon up to the cursor. */
export type OpenEmojiQuery = {
  from: number;
  to: number;
  query: string;
  /** Best first, at most `EMOJI_MAX_RESULTS`. */
  items: string[];
  /** Which of them is highlighted. */
  index: number;
};

/** Once closed by the person, the picker stays closed until the text changes. */
export type EmojiPickerState = OpenEmojiQuery | { cerrado: true } | null;

/** What the search compares: no accents, no capitals. */
export const foldEmojiText = (text: string) =>
  text
    .normalize('NFD')
    .replace(/[\u0300-\u036f]/g, '')
    .toLowerCase();

/** `largo` is how much of the text the colon and the search take up. */
export function matchEmojiTrigger(text: string): { query: string; largo: number } | null {
  const query = EMOJI_TRIGGER.exec(text)?.[1];
  return query ? { query, largo: query.length + 1 } : null;
}

/** What is read of the editor's selection, and what is asked of its view. */
type Caret = {
  empty: boolean;
  from: number;
  $from: {
    parentOffset: number;
    parent: {
      isTextblock: boolean;
      textBetween(from: number, to: number, between: null, leaf: string): string;
    };
  };
};
type Change = { insertText(text: string, from: number, to: number): { scrollIntoView(): unknown } };
type View<Transaction extends Change> = {
  state: { tr: Transaction };
  dispatch(change: Transaction): void;
  focus(): void;
};

/** The search that ends at the cursor, if `search` finds anything for it. */
export function emojiQueryAt(
  { empty, from: to, $from: { parent, parentOffset } }: Caret,
  search: (query: string) => string[],
): OpenEmojiQuery | null {
  if (!empty || !parent.isTextblock) return null;
  const found = matchEmojiTrigger(parent.textBetween(0, parentOffset, null, '\ufffc'));
  const items = found ? search(found.query).slice(0, EMOJI_MAX_RESULTS) : [];
  if (!found || items.length === 0) return null;
  return { from: to - found.largo, to, query: found.query, items, index: 0 };
}

/** Puts an emoji in the place of the search. */
export function insertEmoji<Transaction extends Change>(
  view: View<Transaction>,
  { from, to }: Pick<OpenEmojiQuery, 'from' | 'to'>,
  emoji: string | undefined,
) {
  if (!emoji) return;
  const change = view.state.tr;
  change.insertText(emoji, from, to).scrollIntoView();
  view.dispatch(change);
  view.focus();
}
