import { expect, it } from 'vitest';
import { wikiAHtml } from './wikiAHtml';

const names = new Map([['ana', 12]]);
const link = (text: string) => `<a href="#" data-entity="12">${text}</a>`;

it.each([
  ['Con [[Ana]] hoy', `<p>Con ${link('Ana')} hoy</p>`],
  ['**[[ Ana ]]**', `<p><strong>${link(' Ana ')}</strong></p>`],
  ['[[Beto]] viene', '<p>Beto viene</p>'],
  [
    'Así fue.[07] Y así.[3] En [2027]',
    '<p>Así fue.<sup data-cite="07">07</sup> Y así. En [2027]</p>',
  ],
  ['<b>x</b> & y', '<p>&lt;b&gt;x&lt;/b&gt; &amp; y</p>'],
  ['#### A\n# B\n#C', '<h4>A</h4><h3>B</h3><p>#C</p>'],
  ['- a\n* b\n\n- c\n---\nd', '<ul><li>a</li><li>b</li></ul><ul><li>c</li></ul><hr><p>d</p>'],
  ['*a* **b** `**c**`', '<p><em>a</em> <strong>b</strong> <code><strong>c</strong></code></p>'],
])('reads %j', (text, html) => {
  expect(wikiAHtml(text, names, [{ n: 7 }])).toBe(html);
});
