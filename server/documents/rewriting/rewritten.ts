/*
 * Turns Markdown back into stored blocks by comparing it with the blocks that were there. Each
 * stored line is told as Markdown and read again, so that both sides have gone through the same
 * reader before `follow` pairs them. A pair with the same key keeps its stored block, a differing
 * one goes through `corrected`, and what has no pair becomes a new block. `nested` then puts the
 * result back into columns and parents, and children of corrected blocks go through the same steps
 * again.
 */
import { randomUUID } from 'node:crypto';
import { blocksAsMarkdown } from '../../../src/records/blocksAsMarkdown';
import { bloquesDeMarkdown } from '../../../src/records/markdown';
import { isTable } from '../../../src/records/mergeTables';
import { type Bloque, conIds, parsearBloques, textoInline } from '../../../src/records/richContent';
import { alike, type Correction, correctedLine, correctedProps } from './corrected';
import { follow } from './follow';
import { type Line, linesOf, nested, type Placed } from './lines';
import { correctedTable } from './table';

/**
 * A text that somebody wrote anew in Markdown, as it is stored. What says the same as before stays the block that it
 * was, and what was corrected keeps all that Markdown can't hold: colours, the widths of tables, columns, folding.
 */
export function rewritten(
  content: string | null | undefined,
  markdown: string,
  isOwn: (url: string) => boolean,
): string {
  const read = (text: string) => bloquesDeMarkdown(text, isOwn);

  function rewrite(before: readonly Bloque[], after: readonly Bloque[]): Bloque[] {
    const lines = linesOf(before).map((line) => ({ ...line, told: toldAs(line) }));
    // `follow` counts only the lines that Markdown tells, so `place` leads back to the whole list:
    // of a heading, an empty line and a paragraph, the paragraph is 1 here and 2 in `lines`.
    const told = lines.flatMap(({ told }, place) => (told ? { told, place } : []));
    const isAlike = alike(
      told.map(({ told }) => textoInline(told.content)),
      after.map(({ content }) => textoInline(content)),
    );
    const found = follow(
      told.map(({ told }) => keyOf(told)),
      after.map(keyOf),
      (old, now, isOnly) => {
        const [one, other] = [told[old]?.told, after[now]];
        const isKind = one?.type === other?.type;
        const hasWords = Array.isArray(one?.content) && Array.isArray(other?.content);
        // Words decide where both have them, so a paragraph made a heading is still found. A
        // picture or a table has no such list of words, and there the same type is enough.
        return hasWords ? (isOnly && isKind) || isAlike(old, now) : isKind;
      },
    );
    const placed: Placed[] = [];
    const isKept = lines.map(() => false);
    // The first stored line that hasn't been passed yet. It only grows, since pairs that weren't
    // moved come in their old order.
    let next = 0;
    const keep = (place: number, now?: Bloque) => {
      const line = lines[place];
      if (!line) return;
      const { block: stored, told } = line;
      // Keys are compared, not blocks, so a list item whose number alone changed stays exactly as
      // stored.
      const isChanged = now && told && keyOf(told) !== keyOf(now);
      placed.push({ line, block: isChanged ? corrected({ stored, told, now }) : stored });
      isKept[place] = true;
    };
    /** What Markdown can't tell stays, an empty line as long as the one above it. */
    const keepUntold = (end: number) => {
      // Told lines in this stretch have no pair in their place and are passed over. An untold
      // paragraph is kept if it is the very first line or the line above it was kept, so a run of
      // empty lines stays or goes as a whole.
      for (; next < end; next++) {
        const isEmptyLine = lines[next]?.block.type === 'paragraph';
        if (!lines[next]?.told && (!isEmptyLine || next === 0 || isKept[next - 1])) keep(next);
      }
    };
    after.forEach((block, at) => {
      const { old = -1, isMoved = false } = found[at] ?? {};
      const place = told[old]?.place;
      if (place === undefined) placed.push({ block: fresh(block) });
      else if (isMoved) placed.push({ block: lines[place]?.block ?? block });
      else {
        // Has to come before `keep`, or untold lines from above would end up below this one.
        keepUntold(place);
        keep(place, block);
        next = place + 1;
      }
    });
    keepUntold(lines.length);
    return nested(placed);
  }

  function toldAs({ block }: Line): Bloque | undefined {
    const [told, ...more] = read(asMarkdown(block));
    // Nothing read back gives undefined, which marks the line as untold.
    return more.length > 0 ? UNLIKE_ANY : told;
  }

  function corrected({ stored, told, now }: Correction<Bloque>): Bloque {
    // Compares what Markdown made of the stored block with what it made of the new one. The stored
    // type may be one that Markdown tells as another, and it survives as long as these two agree.
    const isKind = told.type === now.type;
    if (isKind && stored.type === 'mermaid') {
      return { ...stored, props: { ...stored.props, code: textoInline(now.content) } };
    }
    // A film is told as a link.
    if (!stored.content && now.content) return fresh(now);
    // The children of `now` are already read, so only the comparison is repeated, one level
    // further in.
    const children = rewrite(stored.children ?? [], now.children ?? []);
    return {
      ...stored,
      type: isKind ? stored.type : now.type,
      props: correctedProps({ stored, told: isKind ? told : {}, now }),
      content: correctedContent({
        stored: stored.content,
        told: told.content,
        now: now.content,
      }),
      ...((stored.children || children.length > 0) && { children }),
    };
  }

  return JSON.stringify(rewrite(parsearBloques(content ?? '') ?? [], read(markdown)));
}

const fresh = (block: Bloque): Bloque => conIds([block], randomUUID)[0] ?? block;

/**
 * A block that turned from a table into text, or the other way round, is no pair of tables and is
 * handled as a line.
 */
const correctedContent = ({ stored, told, now }: Correction<unknown>) =>
  isTable(stored) && isTable(told) && isTable(now)
    ? correctedTable({ stored, told, now })
    : correctedLine({ stored, told, now });

/** What is told as several is read anew where somebody sends it back. */
const UNLIKE_ANY: Bloque = { type: 'several' };

const asMarkdown = (block: Bloque) => blocksAsMarkdown([block], { isReadBack: true });

/** A number changes with what stands above it. */
const keyOf = (block: Bloque): string => asMarkdown(block).replace(/^\d+\./, '1.');
