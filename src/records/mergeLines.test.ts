/*
 * Checks the comparison of two lists of lines, and the way edited plain text is brought back into
 * stored blocks. Small cases fix what is kept of nested blocks, and a long run of generated ones
 * checks that the result reads exactly as typed.
 */
import { expect, test } from 'vitest';
import { diffDeRenglones, fusionarTextoEnBloques } from './mergeLines';
import { type Bloque, parrafoDeTexto, textoDeBloques } from './richContent';

/**
 * A string goes in as it is, so that HTML and broken JSON can be tried too.
 */
const merged = (blocks: unknown, text: string): Bloque[] =>
  JSON.parse(
    fusionarTextoEnBloques(typeof blocks === 'string' ? blocks : JSON.stringify(blocks), text),
  );

// Letters stand for lines. From `ab` to `xy` nothing is common, so both letters go first; x then
// joins the removal of b as an edit, and y is left as an insertion.
test.each([
  ['abc', 'axc', 'keep edit keep'],
  ['ab', 'b', 'del keep'],
  ['ab', 'xy', 'del edit ins'],
  ['b', 'ab', 'ins keep'],
  ['aa', 'ba', 'edit keep'],
  ['', '', ''],
])('from %j to %j: %s', (before, after, kinds) => {
  const changes = diffDeRenglones([...before], [...after]);
  expect(changes.map(({ kind }) => kind).join(' ')).toBe(kinds);
});

const bullet = (text: string, children: Bloque[] = []): Bloque => ({
  type: 'bulletListItem',
  props: { textColor: 'red' },
  content: [{ type: 'text', text, styles: { bold: true } }],
  children,
});
const notes = () => [bullet('uno', [bullet('dos'), bullet('tres')]), { type: 'image' }];

test('blocks whose line stayed keep everything, an edited one its place and its nested ones', () => {
  expect(merged(notes(), 'uno\ndos\ntres\n⟨imagen⟩')).toEqual(notes());
  // An edited line gets new content without its bold style, but keeps props and children. The
  // image has no text to replace, so a paragraph takes its place.
  const [first, image] = merged(notes(), 'uno!\ndos\ntres\nfoto');
  expect(first).toEqual({
    ...bullet('uno', [bullet('dos'), bullet('tres')]),
    content: parrafoDeTexto('uno!').content,
  });
  expect(image).toEqual(parrafoDeTexto('foto'));
});

test('what a removed line held stays', () => {
  expect(merged(notes(), 'dos\ntres\n⟨imagen⟩')).toEqual([
    bullet('dos'),
    bullet('tres'),
    { type: 'image' },
  ]);
  // The one empty line left counts as an edit of the image; the three bullets are taken out.
  expect(merged(notes(), '')).toEqual([parrafoDeTexto('')]);
});

test.each([
  ['', 'uno', ['uno']],
  ['', '', ['']],
  ['<p>uno</p><p>dos &amp;lt;</p>', 'uno\ndos', ['uno', 'dos']],
  ['[{"type":', 'uno', ['uno']],
])('%j with %j becomes paragraphs', (stored, text, lines) =>
  expect(merged(stored, text)).toEqual(lines.map(parrafoDeTexto)),
);

test('whatever is typed wherever, the merged notes read as it was typed', () => {
  // The same notes in every run.
  let seed = 7;
  const random = (below: number) => {
    // The product stays below 2^53, so it is exact and every run sees the same numbers.
    seed = (seed * 48_271) % 2_147_483_647;
    return seed % below;
  };
  // The words include the one an image is read as, so typed text may be matched with an image.
  const word = () => ['a', 'b', 'c', '', '⟨imagen⟩'][random(5)] ?? '';
  const tree = (depth: number): Bloque[] =>
    Array.from({ length: random(4) }, () =>
      random(5) === 0
        ? { type: 'image', ...(depth > 0 ? { children: tree(depth - 1) } : {}) }
        : bullet(word(), depth > 0 ? tree(depth - 1) : []),
    );
  for (let run = 0; run < 3000; run++) {
    const stored = JSON.stringify(tree(3));
    const lines = textoDeBloques(stored).split('\n');
    // The limit is drawn anew each round, which gives one to three edits.
    for (let edit = 0; edit <= random(3); edit++) {
      lines.splice(random(lines.length + 1), random(3), ...Array.from({ length: random(3) }, word));
    }
    const text = lines.join('\n');
    const read = textoDeBloques(fusionarTextoEnBloques(stored, text));
    // The message holds both inputs, so a failing case can be repeated by itself.
    expect(read, `${stored} with ${JSON.stringify(text)}`).toBe(text);
  }
});
