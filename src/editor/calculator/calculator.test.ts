import { expect, test } from 'vitest';
import { collectVariables } from './evaluate';
import { endsInField, fieldsIn } from './fields';
import { shownValue } from './show';

/** What the fields of a text show. */
function shown(text: string) {
  const fields = fieldsIn(text);
  const variables = collectVariables(fields);
  return fields.map(({ expression }) => shownValue(expression, variables)).join(' ');
}

test.each([
  ['{{precio = 1200}} {{precio * 3}}', '1.2K 3.6K'],
  ['{{a = 10}} {{a * 1,5}} {{a * 1.5}} {{a * 1.25}}', '10 5 15 12,5'],
  ['{{x = 1500}} {{x = 12500.50}} {{999999}} {{-3250000000}}', '1.5K 12.500,5 1000K -3.25MM'],
  ['{{1,5K}} {{2M}} {{3mm}} {{1K250}} {{1.1M + 0.5}}', '1.5K 2M 3MM 1.25K 1.1M'],
  ['{{t = 20%}} {{200 * t}} {{0.25 * 100%}} {{25 / 100%}} {{15.5%}}', '20% 40 25% 25% 15,5%'],
  ["{{n = 'Ana'}} {{n}} {{n + 1}} {{m = \"a'b\"}}", "Ana Ana ? a'b"],
  ['{{b = c * 2}} {{c = 4}} {{b}}', '8 4 ?'],
  ['{{1/0}} {{2 +}} {{abc}} {{08}} {{5--3}} {{a =}} {{x y}}', '? ? ? ? ? ? ?'],
  ['{{3 > 2}} {{2 ** -1}} {{-2 ** 2}} {{(-2) ^ 2}} {{5 - -3}}', 'true 0,5 ? 4 8'],
  ['{{a = -5}} {{3-a}} {{a^2}} {{-a}} {{a == -5}}', '-5 8 25 5 true'],
  [
    '{{2 ^ 3 ^ 2}} {{1 + 2 * 3 % 100}} {{7 & 3 | 8}} {{true + 1}} {{1 === true}}',
    '512 ? 11 2 false',
  ],
  ['{{10/3}} {{1234.5678}} {{0.0000001}} {{-0.2 * 1}}', '3,333333 1.234,5678 0,0000001 -0,2'],
  ['{{ }} {{a}', ''],
  [`{{${'('.repeat(100_000)}}}`, '?'],
])('%.80s shows %s', (text, values) => expect(shown(text)).toBe(values));

test('each opening takes the next closing that is free', () => {
  const contents = (text: string) => fieldsIn(text).map(({ content }) => content);
  expect(contents('}} {{a {{b}} c}} {{d')).toEqual(['a {{b', 'b}} c']);
  expect(contents('{{a\0 + 1}}')).toEqual(['a + 1']);
  expect(['x {{a', 'x {{a}} b', 'x'].map(endsInField)).toEqual([true, false, false]);
});
