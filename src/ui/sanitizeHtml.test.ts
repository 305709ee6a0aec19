// @vitest-environment jsdom
import { expect, test } from 'vitest';
import { sanitizeHtml } from './sanitizeHtml';

function elementOf(html: string) {
  const element = document.createElement('div');
  element.innerHTML = html;
  return element;
}

test.each([
  [null, ''],
  [7, '7'],
  ['<b onclick="go()">Hola</b><script>go()</script>', '<b>Hola</b>'],
  ['<a href="javascript:go()">x</a>', '<a>x</a>'],
  [
    '<a href="https://a.b" target="_blank" rel="opener">x</a>',
    '<a href="https://a.b" target="_blank" rel="noopener noreferrer">x</a>',
  ],
  [
    '<form action="https://a.b">Clave<input type="password"><button>Entrar</button></form>',
    'ClaveEntrar',
  ],
  [
    '<p class="overlay" id="root" style="position: fixed; inset: 0; color: red">x</p><style>p{}</style>',
    '<p style="color: red">x</p>',
  ],
  [
    '<base href="https://a.b"><iframe srcdoc="x"></iframe><p style="margin: -9px">x</p>',
    '<p>x</p>',
  ],
  [
    '<li data-checked="true"><input type="checkbox" checked>a</li>',
    '<li data-checked="true"><input type="checkbox" checked disabled>a</li>',
  ],
])('the HTML %s', (html, safe) => {
  expect(elementOf(sanitizeHtml(html)).innerHTML).toBe(elementOf(safe).innerHTML);
});

test.each([
  '<h2 style="text-align: center; color: red">T</h2><ul data-type="taskList"><li data-type="taskItem">a</li></ul>',
  '<ol start="3"><li><p>a</p></li></ol><details open=""><summary>b</summary><p>c</p></details><hr>',
  '<figure><img src="https://a.b/c.png" alt="n" width="300"><figcaption>c</figcaption></figure>',
  '<table><colgroup><col style="width: 100px"></colgroup><tbody><tr><th colspan="2">a</th></tr></tbody></table>',
  '<span data-ref="doc" data-ref-id="7" data-ref-title="P"><svg width="12" viewBox="0 0 24 24"><path d="M6 2"></path></svg>P</span>',
])('nothing is lost of %s', (html) => expect(sanitizeHtml(html)).toBe(html));

test('an office file keeps its notes apart from what is around it, and leaves the page alone', () => {
  const clean = elementOf(
    sanitizeHtml(
      '<a href="#note" id="root">1</a><a href="https://a.b">x</a><i style="top:0">y</i>',
      'file',
    ),
  );
  expect(clean.innerHTML).toBe(
    elementOf(
      `<a href="#note" id="user-content-root">1</a><a href="https://a.b" target="_blank"
        rel="noopener noreferrer">x</a><i>y</i>`.replace(/\n\s+/, ' '),
    ).innerHTML,
  );
});
