// @vitest-environment jsdom
import { expect, test, vi } from 'vitest';
import { printToPdf } from './printToPdf';

test('a printed drawing has arrowheads of its own', async () => {
  const shown = document.body.appendChild(document.createElement('div'));
  shown.innerHTML = `<svg id="flow"><style>#flow path { stroke: red }</style>
    <marker id="flow_end"></marker><path marker-end="url(#flow_end)"></path></svg>`;
  vi.spyOn(window, 'print').mockReturnValue();
  await printToPdf('Acta', '', shown);
  const [, printed] = document.querySelectorAll('svg');
  const [, end = ''] =
    /#(.+)\)/.exec(printed?.querySelector('path')?.getAttribute('marker-end') ?? '') ?? [];
  expect(printed?.id).toBe('flow');
  expect(printed?.contains(document.getElementById(end))).toBe(true);
});

test('the title stands over the text, however wide the window was', async () => {
  const shown = document.body.appendChild(document.createElement('div'));
  shown.innerHTML = `<div style="max-width: 900px; margin: 0 300px">
    <div style="padding: 0 54px"><p>Hola</p></div></div>`;
  vi.spyOn(window, 'print').mockReturnValue();
  await printToPdf('Acta', '', shown);
  expect(document.querySelector('h1')?.style.marginLeft).toBe('54px');
});

test('a drawing that is still on its way is printed, too', async () => {
  const shown = document.body.appendChild(document.createElement('div'));
  shown.innerHTML = '<p aria-busy="true">Renderizando…</p>';
  const print = vi.spyOn(window, 'print').mockReturnValue();
  print.mockClear();
  const printed = printToPdf('Acta', '', shown);
  expect(print).not.toHaveBeenCalled();
  shown.innerHTML = '<svg></svg>';
  await printed;
  expect(document.getElementById('_qv_print_root')?.querySelector('svg')).not.toBeNull();
});

test('a recap says its name once, and keeps its other headings', async () => {
  const shown = document.body.appendChild(document.createElement('div'));
  shown.innerHTML = '<h1>Tareas de Acme</h1><h2>Tareas</h2>';
  vi.spyOn(window, 'print').mockReturnValue();
  await printToPdf('Tareas de Acme @ 03/01/2027, 10:00', '', shown, true);
  const headings = document.querySelectorAll('#_qv_print_root :is(h1, h2)');
  expect([...headings].map(({ textContent }) => textContent)).toEqual([
    'Tareas de Acme @ 03/01/2027, 10:00',
    'Tareas',
  ]);
});
