import { expect, test, vi } from 'vitest';
import * as Y from 'yjs';
import { SHARED_BLOCKS, SHARED_TEXT } from '../../src/records/coediting';
import { followText, isChange, join, joinHeard, joinStates } from './states';
import { TooTangled } from './tangled';

function stateWith(text: string): Uint8Array {
  const doc = new Y.Doc();
  doc.getText(SHARED_TEXT).insert(0, text);
  return Y.encodeStateAsUpdate(doc);
}

function textOf(state: Uint8Array): string {
  const doc = new Y.Doc();
  Y.applyUpdate(doc, state);
  return doc.getText(SHARED_TEXT).toString();
}

test('whatever is taken can be opened, also where bytes were damaged on the way', () => {
  const doc = new Y.Doc();
  const text = doc.getText(SHARED_TEXT);
  for (const word of ['seis ', 'cinco ', 'cuatro ']) text.insert(0, word);
  text.format(0, 5, { bold: true });
  text.delete(2, 9);
  const whole = Y.encodeStateAsUpdate(doc);
  const stored = stateWith('uno dos tres');
  let refused = 0;
  for (let place = 0; place < whole.length; place++) {
    for (const flip of [1, 0x25, 0x80, 0xff]) {
      const damaged = whole.map((byte, index) => (index === place ? byte ^ flip : byte));
      try {
        textOf(joinStates([stored, damaged]));
      } catch {
        refused++;
        expect(() => joinStates([stored, damaged])).toThrow();
        expect(isChange(damaged)).toBe(false);
      }
    }
  }
  expect(refused).toBeGreaterThan(100);
});

test('a damaged change is left out, and those around it are kept', () => {
  vi.spyOn(console, 'error').mockReturnValue();
  const heard = [stateWith('uno'), new Uint8Array([9, 9, 9, 9]), stateWith('dos')];
  expect(textOf(joinHeard(new Uint8Array([0, 0]), heard))).toMatch(/^(unodos|dosuno)$/);
});

/** Each piece by another writer, who knows of none of the others. */
function writtenInOnePlace(from: number): Uint8Array {
  const pieces = Array.from({ length: 6000 }, (_, place) => {
    const doc = new Y.Doc();
    doc.clientID = from + place;
    doc.getText(SHARED_TEXT).insert(0, 'a');
    return Y.encodeStateAsUpdate(doc);
  });
  return Y.mergeUpdates(pieces);
}

test('what would take minutes to be joined is refused, or left out of what others write', () => {
  vi.spyOn(console, 'error').mockReturnValue();
  const [one, other] = [writtenInOnePlace(1), writtenInOnePlace(1_000_000)];
  expect(() => join([one], other)).toThrow(TooTangled);
  expect(textOf(joinHeard(stateWith('uno'), [one, other, stateWith('dos')]))).toMatch(
    /^(unodos|dosuno)$/,
  );
});

test.each([
  {
    what: 'lines are added',
    base: 'A: a',
    content: 'A: a\nB: b',
    mine: 'A: a!',
    both: 'A: a!\nB: b',
  },
  {
    what: 'speakers get names',
    base: 'A: a\nB: b\nA: c',
    content: 'Ana: a\nB: b\nAna: c',
    mine: 'A: a\nB: buenas\nA: c',
    both: 'Ana: a\nB: buenas\nAna: c',
  },
  {
    what: 'half of a sign is the same',
    base: '👋',
    content: '👍',
    mine: '👋 hola',
    both: '👍 hola',
  },
  { what: 'nobody typed', base: 'uno', content: 'dos', mine: 'uno', both: 'dos' },
])('a transcript follows a text from outside: $what', ({ base, content, mine, both }) => {
  const { state, change } = followText(stateWith(mine), { base, content });
  expect(textOf(state)).toBe(both);
  expect(change.length).toBeLessThan(200);
});

/** A shared text of one line that others can write in, move or take out. */
function lineOf(words: string) {
  const doc = new Y.Doc();
  const elements = ['blockGroup', 'blockContainer', 'paragraph'].map(
    (name) => new Y.XmlElement(name),
  );
  const [group, block, line] = elements as [Y.XmlElement, Y.XmlElement, Y.XmlElement];
  const text = new Y.XmlText(words);
  line.insert(0, [text]);
  block.insert(0, [line]);
  group.insert(0, [block]);
  doc.getXmlFragment(SHARED_BLOCKS).insert(0, [group]);
  return { doc, text, group };
}

test('words that were written into a line while others took it out get a line of their own, once', () => {
  const { doc, text, group } = lineOf('Plan');
  const before = Y.encodeStateAsUpdate(doc);
  const others = new Y.Doc();
  Y.applyUpdate(others, before);
  const theirs = others.getXmlFragment(SHARED_BLOCKS).firstChild as Y.XmlElement;
  theirs.delete(0, 1);
  const stored = Y.encodeStateAsUpdate(others);

  for (const letter of ' de mayoo') text.insert(text.length, letter);
  text.delete(text.length - 1, 1);
  const first = join([stored], Y.encodeStateAsUpdate(doc));
  const shown = (state: Uint8Array) => {
    const opened = new Y.Doc();
    Y.applyUpdate(opened, state);
    return opened
      .getXmlFragment(SHARED_BLOCKS)
      .toString()
      .replaceAll(/<[^>]*>/g, '|');
  };
  expect(shown(first.state)).toBe('|||de mayo|||');
  expect(join([first.state], Y.encodeStateAsUpdate(doc)).change).toBe(null);
  expect(group.length).toBe(1);
});
