import { expect, test } from 'vitest';
import { processorMs } from '../../src/records/testing/processorMs';
import { referenceAsHtml } from './asHtml';
import { contentAsMarkdown } from './asMarkdown';
import { withLines } from './withLines';

test.each([
  [
    '<h2>Plan</h2><p>Uno <strong>dos</strong> &amp; <a href="https://a.b/?c=1&amp;d=2">tres</a></p><p>Fin</p>',
    '## Plan\n\nUno **dos** & [tres](https://a.b/?c=1&d=2)\n\nFin',
  ],
  [
    '<ul><li><p>uno</p><ul><li><p>dos</p></li></ul></li><li><input type="checkbox" checked><p>hecho</p></li></ul><ol><li>a</li><li>b</li></ol>',
    '- uno\n  - dos\n- [x] hecho\n\n1. a\n2. b',
  ],
  [
    '<ul><li data-checked="true"><p>sí</p></li><li data-checked="false"><input type="checkbox"><p>no</p></li></ul>',
    '- [x] sí\n- [ ] no',
  ],
  ['<pre data-diagram="0"><code>graph TD</code></pre>', '```mermaid\ngraph TD\n```'],
  ['<blockquote><p>cita</p></blockquote><p>a<br>b</p>', '> cita\n\na\nb'],
  [
    '<table><caption>Gastos</caption><thead><tr><th colspan="2"><p>Obra</p></th><th>Días</th></tr></thead><tbody><tr><td rowspan=2>Ana</td><td><p>uno</p><p>a|b</p></td><td>3</td></tr><tr><td><table><tr><td>x</td><td>y</td></tr></table></td><td>4</td></tr></tbody></table><p>Fin</p>',
    'Gastos\n\n| Obra |  | Días |\n| --- | --- | --- |\n| Ana | uno<br>a\\|b | 3 |\n|  | x y | 4 |\n\nFin',
  ],
  ['<table><td>sin fin', '| sin fin |\n| --- |'],
  ['', ''],
])('%s is read as Markdown', (html, markdown) => {
  expect(contentAsMarkdown(html)).toBe(markdown);
});

test('a text that comes back says where its names lead', () => {
  const html = referenceAsHtml('recap', 7, 'Cierre');
  expect(contentAsMarkdown(`<p>Ver ${html}</p>`, { isReadBack: true })).toBe(
    'Ver [Cierre](#qvrecap-7)',
  );
  expect(contentAsMarkdown(`<p>Ver ${html}</p>`)).toBe('Ver Cierre');
});

test('lines are added in the form that a text has, above the empty line at its end', () => {
  const written = withLines('', 'Uno');
  const withEnd = JSON.stringify([...JSON.parse(written), { type: 'paragraph', content: [] }]);
  expect(contentAsMarkdown(withLines(withEnd, '- [ ] dos'))).toBe('Uno\n\n- [ ] dos');
  expect(JSON.parse(withLines(withEnd, '- [ ] dos'))).toHaveLength(3);
  expect(contentAsMarkdown(withLines('<p>Uno</p>', '- [x] dos'))).toBe('Uno\n\n- [x] dos');
});

test('a text made of blanks, brackets or headings keeps nobody waiting', () => {
  const worked = processorMs(() => {
    for (const sign of [' ', '\n', '[', '<h1>', '<table>', '<table><td>']) {
      const text = `x${sign.repeat(200_000)}x`;
      contentAsMarkdown(`<p>${text}`);
      contentAsMarkdown(JSON.stringify([{ type: 'paragraph', content: [{ text, styles: {} }] }]));
    }
  });
  expect(worked).toBeLessThan(5000);
});
