import { expect, test } from 'vitest';
import { htmlInParts, outermostElements } from './asHtml';

test('an HTML is taken apart between its outermost elements alone', () => {
  const html = '<h1>A</h1>suelto<ul><li>B<br>C</li><li><p>D</p></li></ul><hr><p>1 < 2</p>';
  expect(outermostElements(html)).toEqual([
    '<h1>A</h1>',
    'suelto',
    '<ul><li>B<br>C</li><li><p>D</p></li></ul>',
    '<hr>',
    '<p>1 < 2</p>',
  ]);
  expect(htmlInParts(html, 20)).toHaveLength(3);
  expect(htmlInParts(html, 20).join('')).toBe(html);
});
