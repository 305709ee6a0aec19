import { expect, test } from 'vitest';
import {
  placeholderStripper,
  stripPlaceholderValues,
  stripPlaceholderValuesHtml,
} from './placeholders';
import { processorMs } from './testing/processorMs';

const lines: [before: string, after: string][] = [
  ['- Llamar a Ana — sin definir', '- Llamar a Ana'],
  ['2. Revisar -  TBD, n/a ', '2. Revisar'],
  ['* Pagar -> Sin   Asignar; tbd · s/d', '* Pagar'],
  ['**Responsable** (tbd)', '**Responsable**'],
  ['Fecha: lunes – por definir', 'Fecha: lunes'],
  ['- a - b - tbd', '- a - b'],
  ['- tbd', ''],
  // Not a tail, or not a line of this kind.
  ['Responsable: sin definir', 'Responsable: sin definir'],
  ['- El plan pre-tbd', '- El plan pre-tbd'],
  ['- Ir — tbd mañana', '- Ir — tbd mañana'],
  ['- Cantar — nana', '- Cantar — nana'],
  ['- Ir (tbd o no)', '- Ir (tbd o no)'],
  ['Se habló — tbd ', 'Se habló — tbd '],
  ['    - muy adentro — tbd', '    - muy adentro — tbd'],
  ['- Con blancos  ', '- Con blancos'],
];

test.each(lines)('%j', (before, after) => {
  expect(stripPlaceholderValues(`tbd\n${before}`)).toBe(`tbd\n${after}`);
});

test('a text without any placeholder stays as it is, trailing blanks included', () => {
  expect(stripPlaceholderValues('- Luz  \n- Eva — ya ')).toBe('- Luz  \n- Eva — ya ');
});

test('a text that grows is as clean at every step', () => {
  const text = lines.map(([before]) => before).join('\n');
  const add = placeholderStripper();
  for (let end = 1; end <= text.length; end++) {
    expect(add(text.charAt(end - 1))).toBe(stripPlaceholderValues(text.slice(0, end)));
  }
});

test('a long text stays quick to clean, however it arrives', () => {
  const text = '- Una cosa - otra - y otra más - tbd\n'.repeat(5400);
  const wide = `- tbd ${' \t- '.repeat(50_000)}x`;
  const worked = processorMs(() => {
    const add = placeholderStripper();
    let clean = '';
    for (let at = 0; at < text.length; at += 20) clean = add(text.slice(at, at + 20));
    expect(clean).toBe(stripPlaceholderValues(text));
    expect(stripPlaceholderValues(wide)).toBe(wide);
  });
  expect(worked).toBeLessThan(2000);
});

test.each([
  ['<li>Llamar &mdash; TBD </li><p>tbd</p>', '<li>Llamar</li><p>tbd</p>'],
  ['<p>- tbd</p><h2>Plan -> n/a, s/d</h2>', '<p></p><h2>Plan</h2>'],
  ['<td>a — <b>tbd</b></td>', '<td>a — <b>tbd</b></td>'],
  ['<p>pre-tbd</p><p>a — tbd<br></p> - tbd', '<p>pre-tbd</p><p>a — tbd<br></p> - tbd'],
])('%s', (before, after) => expect(stripPlaceholderValuesHtml(before)).toBe(after));
