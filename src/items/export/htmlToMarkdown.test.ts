import { expect, test } from 'vitest';
import { htmlToMarkdown } from './htmlToMarkdown';

test.each([
  ['<h2 id="x">A <b>b</b></h2><H3>c</H3><h4>d</h4>e', '## A b\n\n### c\n\nd\n\ne'],
  ['<p>uno<br>dos <b>tres</b></p><blockquote>q</blockquote>', 'uno\ndos **tres**\n\nq'],
  [
    '<img alt="Un &amp; dos" src="/a.png"> <img src=""> <img alt="x"> <i>ya</i>',
    '![Un & dos](/a.png)\n\n ![]()\n\n  _ya_',
  ],
  ['<ul><li>a</li><li>b</li><li> c </li></ul><p>d</p>', '- a\n- b\n- c\nd'],
  ['a<p></p><p></p><p></p><p></p><p>b</p>', 'a\n\nb'],
  ['<p>&amp;lt; &lt;b&gt;&nbsp;&quot;</p>', '&lt; <b> &quot;'],
  [
    '<table><tr><th>Cosa</th><th>Precio</th></tr><tr><td>Sitio</td><td>10</td></tr></table><p>x</p>',
    'Cosa Precio\nSitio 10\n\nx',
  ],
  ['<pre>a</pre><p>b</p>', 'a\n\nb'],
])('%s is written as %j', (html, markdown) => expect(htmlToMarkdown(html)).toBe(markdown));
