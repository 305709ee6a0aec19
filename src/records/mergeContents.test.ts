/*
 * Checks how two versions of a text that grew from one base are united, for stored blocks, HTML
 * and plain text. The tables write a text in shorthand, which becomes stored JSON, goes through
 * the merge and is read back as shorthand to be compared. The single tests look at what shorthand
 * can't show: styles, kinds of block and texts left to the letter. The last ones use texts long
 * enough for the shortcuts of `mergeChanged`. No state is shared, so the cases can run in any
 * order.
 */
import { expect, test } from 'vitest';
import { mergeContents, mergePlainText } from './mergeContents';
import { textoDeBloques } from './richContent';

/**
 * "a:Hola b:Chau-ya" as stored blocks: the id, then the words with dashes between them. A line without id is one that
 * the server wrote.
 */
function note(lines: string): string {
  const blocks = lines.split(' ').map((line) => {
    const [id, words = ''] = line.split(':');
    // Dashes turn into blanks in the words alone, so an id such as `a-2` keeps the ending that
    // marks a parted line.
    const text = words.replaceAll('-', ' ');
    const content = text ? [{ type: 'text', text, styles: {} }] : [];
    // A part such as `:A` has an empty id, and its block then gets no `id` key, so it can be
    // recognised only by its words or its place.
    return id
      ? { id, type: 'paragraph', props: { textColor: 'default' }, content, children: [] }
      : { type: 'paragraph', props: {}, content };
  });
  return JSON.stringify(blocks);
}

// Columns are name, base, mine, theirs and result. Where both add at one spot, theirs comes first:
// in the first row my order leads with A and Mía, and `placesOf` puts Suya right behind A, the
// neighbour it has on their side. If their side moved blocks, as in "the other one moved them",
// its order leads instead.
test.each([
  ['each wrote a line at the end', 'a:A', 'a:A m:Mía', 'a:A t:Suya', 'A Suya Mía'],
  ['each began the day', '', 'm:Mía', 't:Suya', 'Suya Mía'],
  ['each changed another line', 'a:A b:B', 'a:Aa b:B', 'a:A b:Bb', 'Aa Bb'],
  ['both changed one line', 'a:A b:B', 'a:Mía b:B', 'a:Suya b:B', 'Suya Mía B'],
  ['both changed one line at its ends', 'a:Plan', 'a:ElPlan', 'a:PlanB', 'ElPlanB'],
  [
    'one ended the word behind which the other wrote',
    'a:Plan',
    'a:Planes',
    'a:Plan-hoy',
    'Planes-hoy',
  ],
  ['and the other way round', 'a:Plan', 'a:Plan-hoy', 'a:Planes', 'Planes-hoy'],
  ['both ended one word', 'a:Plan', 'a:Planes', 'a:Planta', 'Planta Planes'],
  [
    'each wrote in another part of a line',
    'a:ir-al-sur',
    'a:ir-hoy-al-sur',
    'a:no-ir-al-sur-ya',
    'no-ir-hoy-al-sur-ya',
  ],
  ['both went on behind a blank', 'a:ir-', 'a:ir-al-sur', 'a:ir-hoy', 'ir-hoy-al-sur'],
  ['two lines grew at both ends under new names', 'x:Uno', 'x:Uno-y', 'a:Uno-mas-z', 'Uno-mas-z-y'],
  ['both went on typing one line', 'a:Ir', 'a:Irán', 'a:Iráneste', 'Iráneste'],
  ['one took a line out', 'a:A b:B c:C', 'a:A c:C', 'a:A b:B c:Cc', 'A Cc'],
  ['one took out what the other changed', 'a:A b:B', 'a:A', 'a:A b:Bb', 'A Bb'],
  ['one moved lines, one wrote', 'a:A b:B c:C', 'c:C a:A b:B', 'a:A n:N b:B c:C', 'C A N B'],
  ['the other one moved them', 'a:A b:B c:C', 'a:A n:N b:B c:C', 'c:C a:A b:B', 'C A N B'],
  ['one went on with a line of the server', ':A :B', 'x:A y:Bb', ':A :B :C', 'A Bb C'],
  ['both opened a line of the server', ':A', 'x:A m:Mía', 'y:A t:Suya', 'A Suya Mía'],
  ['one went on in a line that was parted', 'a:Mía', 'a:Míaya', 'a:Suya a-2:Mía', 'Suya Míaya'],
  ['each ended with an empty line', 'a:A', 'a:Aa m:', 'a:A t:Suya u:', 'Aa Suya '],
  [
    'a line got another name while it was saved',
    'x:Uno y:Dos',
    'x:Unodos y:Dos',
    'a:Uno b:Dostres',
    'Unodos Dostres',
  ],
  [
    'so did one that both typed on',
    'x:Uno y:Dos',
    'x:Uno y:Dosy',
    'a:Uno b:Dosytres',
    'Uno Dosytres',
  ],
  ['one wrote another line in the place of one', 'a:A b:B', 'a:A n:N', 'a:A b:Bb', 'A Bb N'],
  [
    'both went on with a text that was shown before it was stored',
    '',
    'a:Plan b:ir-hoy c:Fin',
    'x:Plan y:ir z:Fin-ya',
    'Plan ir-hoy Fin-ya',
  ],
  ['one parted a line, one went on in it', 'a:A-B', 'a:A n:B', 'a:A-B-C', 'A B-C'],
  ['one parted it within a word', 'a:Ala', 'a:Al n:a', 'a:Ala-B', 'Al a-B'],
  ['one joined two lines, one went on in both', 'a:A b:B', 'a:A-B', 'a:A-1 b:B-2', 'A-1-B-2'],
  ['both joined them, and went on', 'a:A b:B', 'a:A-B-1', 'a:A-2-B', 'A-2-B-1'],
  ['both know a line that is newer', 'a:A', 'a:A b:B-1', 'a:A b:B-2', 'A B-2-1'],
  ['a save came behind what the other wrote', 'a:A', 'a:A-1-2-3', 'a:A-n-1-2', 'A-n-1-2-3'],
  ['the same save came twice', 'a:A', 'a:A n:No n2:Sí', 'a:A n:No', 'A No Sí'],
])('%s', (_, base, mine, theirs, merged) => {
  // An empty cell stays an empty string, a text that was not stored yet; `note` would turn it into
  // one empty paragraph.
  const [ours, start, others] = [mine, base, theirs].map((text) => text && note(text));
  const result = mergeContents(ours ?? '', start ?? '', others ?? '');
  // Blanks become dashes before the line breaks become blanks. The other way round, the two words
  // of `Planes-hoy` would look like two lines.
  expect(textoDeBloques(result).replaceAll(' ', '-').split('\n').join(' ')).toBe(merged);
  // Lines without id are left out here, since several of them may stand in one text.
  const ids = JSON.parse(result).flatMap(({ id }: { id?: string }) => id ?? []);
  // Two lines under one id would make the set smaller than the list. When both versions of line
  // `a` are kept, the second has to be called `a-2`.
  expect(new Set(ids).size).toBe(ids.length);
});

// The last two rows end before any line is compared: mine comes back as it is when theirs equals
// the base, or when the base is empty and mine begins with theirs. That is why the tags and empty
// lines survive unchanged.
test.each([
  ['two begin it at once', '', 'Traer números', 'Orden del día', 'Orden del día\nTraer números'],
  ['one went on, one wrote below', 'Uno', 'Uno y más', 'Uno\nDos', 'Uno y más\nDos'],
  ['what was saved comes again', '', 'Uno y más', 'Uno', 'Uno y más'],
  ['only one wrote', 'a <b>\n\n c', 'a <b>\n\n c\n', 'a <b>\n\n c', 'a <b>\n\n c\n'],
])('plain text: %s', (_, base, mine, theirs, merged) =>
  expect(mergePlainText(mine, base, theirs)).toBe(merged),
);

test('what only one person changed stays to the letter, also as HTML', () => {
  // Theirs equals the base, so mine is returned without being parsed, and the bold tag stays.
  expect(mergeContents('<p>A <b>b</b></p>', '<p>A</p>', '<p>A</p>')).toBe('<p>A <b>b</b></p>');
  // Here the three differ, so the HTML is read as lines without ids, and its A has to be matched
  // with block `a` by its words.
  const merged = mergeContents('<p>A</p><p>Mía</p>', '<p>A</p>', note('a:A t:Suya'));
  expect(textoDeBloques(merged)).toBe('A\nSuya\nMía');
});

test('a line that one made bold and the other wrote on is both', () => {
  const line = (text: string, styles = {}) =>
    JSON.stringify([{ id: 'a', type: 'paragraph', content: [{ type: 'text', text, styles }] }]);
  const merged = mergeContents(
    line('Ir al sur', { bold: true }),
    line('Ir al sur'),
    line('Ir hoy al sur'),
  );
  // The added word keeps the plain style it was written in, while the words around it take the
  // bold of the other side.
  expect(JSON.parse(merged)[0].content).toEqual([
    { type: 'text', text: 'Ir', styles: { bold: true } },
    { type: 'text', text: ' hoy', styles: {} },
    { type: 'text', text: ' al sur', styles: { bold: true } },
  ]);
});

// Line `b` is missing from the base, so `settled` measures both against an empty paragraph.
// Against that, the heading is the change of kind, whichever side made it; hence both orders are
// tried.
test('a line that one made a heading and the other wrote on is both, also where it is newer than what they grew from', () => {
  const line = (type: string, text: string) => ({
    id: 'b',
    type,
    content: [{ type: 'text', text }],
  });
  const text = (...lines: object[]) => JSON.stringify([{ id: 'a', type: 'paragraph' }, ...lines]);
  const heading = text(line('heading', 'Ir al sur'));
  const longer = text(line('paragraph', 'Ir al sur hoy'));
  for (const merged of [
    mergeContents(heading, text(), longer),
    mergeContents(longer, text(), heading),
  ]) {
    // The first block is the common line `a`. `toMatchObject` allows fields beyond the three
    // named, such as the children that a union adds.
    expect(JSON.parse(merged).slice(1)).toMatchObject([line('heading', 'Ir al sur hoy')]);
  }
});

const lines = (count: number, line: (place: number) => string) =>
  Array.from({ length: count }, (_, place) => line(place));

// With over 1000 lines, only the part around the changes is compared. The versions agree on the
// first 100 lines and the last 998; less 50 for what may have moved, 50 and 948 are cut off, which
// leaves 4002 lines of the base.
test('a long text is united where it was changed, and each finds their line', () => {
  const base = lines(5000, (place) => `Línea ${place}`);
  const mine = base.toSpliced(100, 1, 'Línea 100 de Ana', 'Nueva de Ana');
  // The later place is changed first, so that 4000 still counts in lines of the base.
  const theirs = base.toSpliced(4000, 2, 'Línea 4000 de Beto').toSpliced(100, 0, 'Nueva de Beto');
  const both = base
    .toSpliced(4000, 2, 'Línea 4000 de Beto')
    .toSpliced(100, 1, 'Nueva de Beto', 'Línea 100 de Ana', 'Nueva de Ana');
  const [own, before, other] = [mine, base, theirs].map((text) => text.join('\n'));
  expect(mergePlainText(own ?? '', before ?? '', other ?? '').split('\n')).toEqual(both);
});

// The base is the last column here. With 30,001 changed lines the first row passes the limit of
// 10,000 and is only asked which lines are there; the second, with 9001, still goes through the
// whole comparison.
test.each([
  // To compare each line with each would take minutes.
  ['no line in common', 30_000, 'Ana', 'Beto', 'Antes'],
  ['one line many times', 9000, '- Ana', '- Beto', '- Ana'],
])(
  '%s in long texts takes a moment, and what both wrote is there',
  (_, count, mine, theirs, base) => {
    // A name with a dash in front gives the same line every time, any other a numbered one.
    const text = (who: string) =>
      lines(count, (place) => (who.startsWith('-') ? who : `${who} ${place}`)).join('\n');
    const merged = mergePlainText(`${text(mine)}\nmía`, text(base), `${text(theirs)}\nsuya`);
    for (const words of ['mía', 'suya', `${theirs}${theirs.startsWith('-') ? '' : ' 17'}`]) {
      expect(merged.split('\n')).toContain(words);
    }
  },
);
