import { randomUUID } from 'node:crypto';
import { blocksAsMarkdown } from '../../src/records/blocksAsMarkdown';
import { bloquesDeMarkdown } from '../../src/records/markdown';
import { type Bloque, conIds, parsearBloques } from '../../src/records/richContent';

/**
 * A text that somebody wrote anew in Markdown, as it is stored. What says the same as before stays the block that it
 * was: with the width of its picture, its files, and all else that Markdown can't hold.
 */
export function rewritten(
  content: string | null | undefined,
  markdown: string,
  isOwn: (url: string) => boolean,
): string {
  const read = (text: string) => bloquesDeMarkdown(text, isOwn);
  const written = read(markdown);
  const keys = written.map(keyOf);
  const before = new Map<string, { block: Bloque; told: string[] }[]>();
  for (const block of parsearBloques(content ?? '') ?? []) {
    // One block may be told as several, such as a picture with what lies in it.
    const told = read(blocksAsMarkdown([block])).map(keyOf);
    const [first] = told;
    if (first !== undefined) before.set(first, [...(before.get(first) ?? []), { block, told }]);
  }
  const blocks: Bloque[] = [];
  for (let at = 0; at < written.length; ) {
    const alike = before.get(keys[at] ?? '') ?? [];
    const place = alike.findIndex(({ told }) =>
      told.every((key, index) => keys[at + index] === key),
    );
    const [kept] = place < 0 ? [] : alike.splice(place, 1);
    blocks.push(...(kept ? [kept.block] : conIds(written.slice(at, at + 1), randomUUID)));
    at += kept?.told.length ?? 1;
  }
  return JSON.stringify(blocks);
}

/** A number changes with what stands above it. */
const keyOf = (block: Bloque): string => blocksAsMarkdown([block]).replace(/^\d+\./, '1.');
