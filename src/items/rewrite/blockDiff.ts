import { htmlToElement } from '../../editor/htmlToElement';
import { diffLists } from './diff';

/** A block of a text in HTML, with its words. */
export interface HtmlBlock {
  html: string;
  text: string;
}

/** One row of what a rewriting changed. */
export type BlockDiffEntry =
  | { kind: 'equal' | 'remove' | 'add'; html: string }
  | { kind: 'modify'; oldText: string; newText: string; oldHtml: string; newHtml: string };

export function htmlTopLevelBlocks(html: string): HtmlBlock[] {
  return [...htmlToElement(html).children]
    .map((element) => ({
      html: element.outerHTML,
      // What is computed differs at each reading.
      text: wordsOf(element)
        .replace(/\s+/g, ' ')
        .replace(/\{\{.*?\}\}/gs, '{{}}')
        .trim(),
      isRule: element.tagName === 'HR',
    }))
    .filter(({ text, isRule }) => text || isRule)
    .map(({ html, text }) => ({ html, text }));
}

function wordsOf(element: Element): string {
  // The items of a list don't run together.
  for (const part of element.querySelectorAll('li, p, td, th')) part.prepend(' ');
  // By this sign the editor's HTML holds an empty line open.
  return (element.textContent ?? '').replaceAll('\ufffc', '');
}

/** What stayed, went and came. Blocks that were replaced by others are paired in their order. */
export function diffBlocks(
  before: readonly HtmlBlock[],
  after: readonly HtmlBlock[],
): BlockDiffEntry[] {
  const texts = (blocks: readonly HtmlBlock[]) => blocks.map(({ text }) => text);
  const runs = diffLists(texts(before), texts(after));
  const all = (kind: 'equal' | 'remove' | 'add', blocks: readonly HtmlBlock[]) =>
    blocks.map(({ html }) => ({ kind, html }));

  return runs.flatMap((run, index): BlockDiffEntry[] => {
    const old = before.slice(run.old, run.old + run.length);
    if (run.kind === 'same') return all('equal', old);
    if (run.kind === 'added') {
      const isPaired = runs[index - 1]?.kind === 'removed';
      return isPaired ? [] : all('add', after.slice(run.new, run.new + run.length));
    }
    const next = runs[index + 1];
    const fresh = next?.kind === 'added' ? after.slice(next.new, next.new + next.length) : [];
    const pairs = old.slice(0, fresh.length).map((block, at): BlockDiffEntry => {
      const other = fresh[at] as HtmlBlock;
      return {
        kind: 'modify',
        oldText: block.text,
        newText: other.text,
        oldHtml: block.html,
        newHtml: other.html,
      };
    });
    const left = [
      ...all('remove', old.slice(fresh.length)),
      ...all('add', fresh.slice(old.length)),
    ];
    return [...pairs, ...left];
  });
}

/** A piece of a text; `isChanged` where the other text lacks it. */
export interface WordPiece {
  text: string;
  isChanged: boolean;
}

const WORDS = /(?:[\w\u00ad\u00c0-\u024f]+|[^\s\w])\s*|\s+/g;

/** One text of two, in pieces that the other has or lacks. Blanks alone are no difference. */
export function diffWords(text: string, other: string): WordPiece[] {
  const words = text.match(WORDS) ?? [];
  const others = other.match(WORDS) ?? [];
  const runs = diffLists(
    words.map((word) => word.trim()),
    others.map((word) => word.trim()),
  );
  return runs
    .filter(({ kind }) => kind !== 'added')
    .map(({ kind, old, length }) => ({
      text: words.slice(old, old + length).join(''),
      isChanged: kind === 'removed',
    }));
}
