import { expect, test } from 'vitest';
import { renamer } from './rewriting';

const withNameReplaced = (text: string, from: string, to: string) =>
  renamer(from, to, ['Ana', 'Mariana Ana', 'Sur & Norte', 'Sur']).text(text);

test.each([
  ['a line', 'Hablé con Ana. Ana, ¿venís?', 'Ana', 'Eva', 'Hablé con Eva. Eva, ¿venís?'],
  ['parts of words', 'Anabel, banana, Ana_x, Ána', 'Ana', 'Eva', 'Anabel, banana, Ana_x, Ána'],
  [
    'addresses',
    'Acme: x@Acme.com https://a.b/Acme Acme.com',
    'Acme',
    'Z',
    'Z: x@Acme.com https://a.b/Acme Acme.com',
  ],
  ['a mention', 'Con @Acme (@Acme)', 'Acme', 'Z', 'Con @Z (@Z)'],
  ['a longer new name', 'Ana y Ana Ruiz', 'Ana', 'Ana Ruiz', 'Ana Ruiz y Ana Ruiz'],
  [
    'a line with longer names',
    'Ana con mariana ana y Ana',
    'Ana',
    'Eva',
    'Eva con mariana ana y Eva',
  ],
  [
    'HTML with longer names',
    '<b>Sur &amp; Norte</b>, Sur',
    'Sur',
    'Mar',
    '<b>Sur &amp; Norte</b>, Mar',
  ],
  [
    'a line with a name that goes on, and one with a day',
    'Sur Seguros SA, call Sur Monday, Sur SA',
    'Sur',
    'Mar',
    'Sur Seguros SA, call Mar Monday, Mar SA',
  ],
  ['special characters', 'C++ (x) y C+', 'C++ (x)', '$& {1}', '$& {1} y C+'],
  ['HTML', '<p title="A&amp;B">A&amp;B</p>', 'A&B', 'C<D', '<p title="A&amp;B">C&lt;D</p>'],
  [
    'blocks',
    '[{"id":"Sur","type":"p","content":[{"type":"text","text":"\\"Sur\\" y Sur"}],"props":{"url":"Sur"}}]',
    'Sur',
    'El "Sur"',
    '[{"id":"Sur","type":"p","content":[{"type":"text","text":"\\"El \\"Sur\\"\\" y El \\"Sur\\""}],"props":{"url":"Sur"}}]',
  ],
])('a name changes in %s', (_, text, from, to, expected) => {
  expect(withNameReplaced(text, from, to)).toBe(expected);
});

test('a text that stays the same is the very same, also with odd spacing in its blocks', () => {
  const text = '[ {"type":"text", "text":"Norte", "id":"Sur"} ]';
  expect(withNameReplaced(text, 'Sur', 'Este')).toBe(text);
});
