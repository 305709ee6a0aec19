// @vitest-environment jsdom
import { expect, test } from 'vitest';
import { blocksAsMarkdown } from '../../records/blocksAsMarkdown';
import { bloquesDeMarkdown } from '../../records/markdown';
import { textoInline } from '../../records/richContent';
import { contentAsMarkdown } from './contentAsMarkdown';
import { blocksFromMarkdown } from './fromMarkdown';

/** As it is written, so that reading it back gives the same text. */
const WHOLE = `# Plan *del* mes

Uno **dos *tres*** ~~cuatro~~ \`cinco * 6\` [seis](https://a.b/c%20d) 2 * 3 y a_b_c, \\*no\\* así.\\
Otra línea de \\[x](y) y List\\<String>.

- uno
  - dos

    \`\`\`js
    const a = "<words>";
    \`\`\`

- [x] hecho
- [ ] por hacer

3. tres
4. cuatro

> cita

| Mes | Monto |
| --- | --- |
| Enero \\| x<br>fin | **120** |

$$
a^2
$$

---

![Plano](https://x/a.png)

\`\`\`\`
\`\`\`
\`\`\`\`

\\# no es título

1\\. no es lista`;

test('what is written as Markdown is read back as it was', () => {
  expect(blocksAsMarkdown(blocksFromMarkdown(WHOLE))).toBe(WHOLE);
});

test('the columns of a table keep their alignment', () => {
  const table = '| a | b | c |\n| --- | :-: | --: |\n| 1 | 2 | 3 |';
  expect(blocksAsMarkdown(blocksFromMarkdown(table))).toBe(table);
});

test('a text that is stored as HTML keeps its tables, code and links, and files lie where one is told', () => {
  const html =
    '<h2>Plan</h2><p>Ver <a href="/f/1">el acta</a></p><table><tr><th>a</th></tr><tr><td>b</td></tr></table><pre><code>x</code></pre><img src="/f/2">';
  const addressOf = (url: string) => url.replace('/f/', 'adjuntos/');
  expect(contentAsMarkdown(html, { addressOf })).toBe(
    '## Plan\n\nVer [el acta](adjuntos/1)\n\n| a |\n| --- |\n| b |\n\n```\nx\n```\n\n![](adjuntos/2)',
  );
});

test('what the page writes is read by the server’s own rules, too', () => {
  const text = (words: string, styles = {}) => ({ type: 'text', text: words, styles });
  const link = { type: 'link', href: 'https://a.b', content: [text('acta')] };
  const blocks = [
    {
      type: 'paragraph',
      content: [text('2 * 3, *no* y '), text('sí', { bold: true }), text('\nver '), link],
    },
    { type: 'numberedListItem', props: { start: 1 }, content: [text('uno')], children: [] },
    {
      type: 'numberedListItem',
      props: { start: 2 },
      content: [text('dos')],
      children: [{ type: 'bulletListItem', props: {}, content: [text('# tres')], children: [] }],
    },
  ];
  const read = bloquesDeMarkdown(blocksAsMarkdown(blocks));
  expect(read.map(({ type }) => type)).toEqual(blocks.map(({ type }) => type));
  expect(textoInline(read[0]?.content)).toBe('2 * 3, *no* y sí\nver acta');
  expect(read[0]?.content).toContainEqual(link);
  expect(read.slice(1)).toEqual(blocks.slice(1));
});

test('a break at the edge of code or a link, where the editor puts it, breaks neither', () => {
  const text = (words: string, styles = {}) => ({ type: 'text', text: words, styles });
  const link = { type: 'link', href: '/x', content: [text('ver\n')] };
  const content = [text('npm test\n', { code: true }), link, text('fin')];
  const written = '`npm test`\\\n[ver](/x)\\\nfin';
  expect(blocksAsMarkdown([{ type: 'paragraph', content }])).toBe(written);
});
