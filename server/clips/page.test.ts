import { expect, test } from 'vitest';
import { processorMs } from '../../src/records/testing/processorMs';
import { readMail, readPage } from './page';

test.each([
  '<nav ',
  '<script ',
  '<meta ',
  '<body ',
  '<!--',
  '<article><a href=b>a</a></article>',
  '<img data-src=',
  '<button ',
])('a page of "%s" alone keeps nobody waiting', (beginning) => {
  const read = () => readPage(beginning.repeat(100_000), 'https://example.com/');
  expect(processorMs(read)).toBeLessThan(2000);
});

test('words behind the last tag and the last comment stay', () => {
  const { text } = readPage('<p>Uno</p><!-- no --><p>dos 3 < 4 <!-- tres', 'https://a.example/');
  expect(text).toBe('Uno\ndos 3 < 4 <!-- tres');
});

const story = 'El puente se abre en marzo, después de dos años de obra. '.repeat(12);
const url = 'https://diario.example/obras/puente';

test.each([
  [
    'whose first article is a teaser',
    `<article>URGENTE: tránsito cortado</article><article>${story}</article>`,
  ],
  ['that is one form', `<form action="/x"><h1>Trámite</h1><p>${story}</p><input></form>`],
  [
    'without any of these',
    `<header>Diario <nav>Inicio</nav></header><div>${story}</div><footer>©</footer>`,
  ],
  ['with a teaser alone in an article', `<article>Suscribite</article><div>${story}</div>`],
])('the text of a page %s is found', (_case, body) => {
  const { text } = readPage(`<body><nav>Deportes</nav>${body}</body>`, url);
  expect(text).toContain(story.trim());
  expect(text).not.toMatch(/URGENTE|Deportes|Inicio|©/);
});

test('an article keeps its beginning and its pictures, whose addresses lead to its site', () => {
  const head = '<header><p>La bajada.</p><img src=/foto.jpg srcset="/a.jpg 1x, b.jpg 2x"></header>';
  const { html, text } = readPage(
    `<article>${head}<p>${story}</p><a href=otra>Más</a></article>`,
    url,
  );
  expect(text).toMatch(/^La bajada/);
  expect(html).toContain('src="https://diario.example/foto.jpg"');
  expect(html).toContain('https://diario.example/a.jpg 1x, https://diario.example/obras/b.jpg 2x');
  expect(html).toContain('<a href="https://diario.example/obras/otra">');
});

test('the questions that unfold stay, with pictures that scripts would bring, and no button of the site', () => {
  const questions = `
    <h3><button aria-expanded="false" class="q">¿Cuándo abre?</button></h3><div hidden>En marzo.</div>
    <button class="q">¿Quién paga?</button><div>La provincia.</div>
    <button><img src="data:image/gif;base64,R0" data-src='/grande.jpg?a=$&amp;b' srcset="x.gif 1x"></button>`;
  const around =
    '<button aria-haspopup="true" aria-expanded="false">Compartir</button><button>Me gusta</button>';
  const { html, text } = readPage(`<main>${around}<p>${story}</p>${questions}</main>`, url);
  expect(text.split('\n').slice(1)).toEqual([
    '¿Cuándo abre?',
    'En marzo.',
    '¿Quién paga?',
    'La provincia.',
  ]);
  expect(html).toContain('<img src="https://diario.example/grande.jpg?a=$&amp;b" ');
});

test('a thread has all its answers, also short ones, and no teasers', () => {
  const posts = [
    '¿Alguien sabe cuándo abre el puente?',
    story,
    'En marzo, según la página de la provincia.',
    '¡Gracias!',
  ];
  const teaser =
    '<article><h2><a href="/otra">Otra obra</a></h2>Sigue la obra del túnel, que empezó en mayo.</article>';
  const { text } = readPage(
    `<body>${posts.map((post) => `<article>${post}</article>`).join('')}${teaser}</body>`,
    url,
  );
  expect(text.split('\n')).toEqual(posts.map((post) => post.trim()));
});

test.each([
  ['open', `<dialog open class="x"><p>${story}</p></dialog>`, true],
  ['closed', '<dialog><p>¿Aceptás las cookies?</p></dialog>', false],
])('of dialogs the words of one that is %s', (_state, dialog, stays) => {
  const { text } = readPage(`<body><p>Las obras.</p>${dialog}</body>`, url);
  expect(text.split('\n')).toHaveLength(stays ? 2 : 1);
});

test('a page that scripts would make is no page, and a letter is all its own', () => {
  expect(
    readPage('<body><div id="root"></div><script src="/a.js"></script></body>', url).html,
  ).toBe('');
  const letter =
    '<header><p>Hola, Ana:</p></header><form><p>Van los planos.</p></form><footer>Tito</footer>';
  expect(readMail(letter, url).text).toBe('Hola, Ana:\nVan los planos.\nTito');
});
