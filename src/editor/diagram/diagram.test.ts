import { expect, test } from 'vitest';
import { fitDiagramSvg } from './fitDiagramSvg';
import { normalizeDiagramCode } from './normalizeDiagramCode';

test.each([
  ['```mermaid\ngraph LR; A-->B\n```', 'graph LR; A-->B'],
  ['~~~\r\na\r\nb\r\n~~~', 'a\nb'],
  ['graph TD\\n\\tA-->B', 'graph TD\n  A-->B'],
  ['graph TD\n  A["uno\\ndos"]', 'graph TD\n  A["uno\\ndos"]'],
  ['graph\u00a0TD \\  \n\u200bA-->B\\\\', 'graph TD\nA-->B'],
  ['a\u2028b', 'a\nb'],
  [undefined, ''],
])('%j is drawn as %j', (text, code) => expect(normalizeDiagramCode(text)).toBe(code));

test.each([
  [
    '<svg id="a" style="max-width: 300px; color: red" width="100%">…</svg>',
    true,
    '300px',
    ' color: red',
  ],
  ['<svg id="a" width="240" height="90">…</svg>', true, '240px', ''],
  ['<svg id="a" style="max-width: 300px;">…</svg>', false, '100%', ''],
  ['<svg id="a" width="100%">…</svg>', true, '100%', ''],
])('%s, capped: %s, is at most %s wide', (svg, capped, widest, rest) =>
  expect(fitDiagramSvg(svg, capped)).toBe(
    `<svg width="100%" style="width:100%;height:auto;max-width:${widest};display:block;margin:0 auto;${rest}" id="a">…</svg>`,
  ),
);

test('anything else than a drawing stays as it is', () =>
  expect(fitDiagramSvg('<p>x</p>', true)).toBe('<p>x</p>'));
