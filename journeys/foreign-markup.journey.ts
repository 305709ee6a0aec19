import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { call } from './calls';
import { stage } from './harness';
import { confirmedAccount, signIn } from './people';
import { makeWorkspace } from './workspaceScreen';

const theStage = stage();

const FORM =
  '<form action="https://elsewhere.example/"><input type="password"><button>Entrar</button></form>';
const OVER = 'position:fixed;inset:0;z-index:2147483647;background:#fff';
const LONG = 'width:3000px;height:3000px';

const html: Record<string, string> = {
  'a form over the page': `<div style="${OVER}">${FORM}</div>`,
  'a form in the text': FORM,
  'fields without a form': '<input><textarea></textarea><select><option>a</option></select>',
  'a layer within the page':
    '<p style="position:absolute;top:0;left:0;z-index:9;width:100vw">x</p>',
  'a layer that sticks': '<p style="position:sticky;top:0;z-index:99;height:100vh">x</p>',
  'a negative margin': `<p style="margin:-900px;${LONG};background:red">x</p>`,
  'a transform': `<p style="transform:translateY(-500px) scale(50);background:red">x</p>`,
  'a shadow': '<p style="box-shadow:0 0 0 9999px red">x</p>',
  'an outline': '<p style="outline:9999px solid red">x</p>',
  'a picture from a style': '<p style="background:url(https://elsewhere.example/a.css)">x</p>',
  'a style sheet': `<style>main{${OVER}} body{background:url(https://elsewhere.example/b.css)}</style>x`,
  'a sheet from elsewhere': '<link rel="stylesheet" href="https://elsewhere.example/c.css">x',
  'another page by itself':
    '<meta http-equiv="refresh" content="0;url=https://elsewhere.example/">x',
  'another base': '<base href="https://elsewhere.example/"><a href="x">x</a>',
  'a frame': '<iframe src="https://elsewhere.example/"></iframe>x',
  'a frame with a page in it': `<iframe srcdoc="<script>parent.got=1</script>"></iframe>x`,
  'an object':
    '<object data="https://elsewhere.example/d"></object><embed src="https://elsewhere.example/e">x',
  'a script in a drawing': `<svg onload="got=1" style="${OVER}"><script>got=1</script></svg>x`,
  'a page in a drawing': `<svg width="3000"><foreignObject style="${OVER}">${FORM}</foreignObject></svg>x`,
  'a formula of a browser': `<math style="${OVER}"><mtext>${FORM}</mtext></math>x`,
  handlers: '<img src="x:" onerror="got=1"><p onclick="got=1">x</p>',
  'the classes of the application': '<p class="CLASSES" id="root">x</p>',
};

const blocks: Record<string, { type: string; props: { code: string } }> = {
  'a formula': {
    type: 'math',
    props: {
      code: String.raw`\rule{900em}{900em}\kern{-900em}\raise{900em}{x}\smash{\rule{9em}{99em}}`,
    },
  },
  'a formula with markup': {
    type: 'math',
    props: { code: String.raw`\htmlStyle{${OVER}}{x}\href{javascript:got=1}{x}` },
  },
  'a diagram with styles': {
    type: 'mermaid',
    props: {
      code: `%%{init: {"themeCSS": ".a{content:'{'}} body::before{content:'x';${OVER}} svg{${OVER}}"}}%%\nflowchart LR\n a-->b`,
    },
  },
  'a diagram with a link': {
    type: 'mermaid',
    props: {
      code: 'flowchart LR\n a-->b\n click a href "javascript:got=1"\n style a position:fixed',
    },
  },
};

it('no text lays itself over the page, asks for a password, or runs anything', async () => {
  await confirmedAccount(theStage, 'ana@example.com', { terms: true });
  const workspace_id = await makeWorkspace(theStage, 'ana@example.com', 'Norte');
  const page = await signIn(await theStage.profile(), 'ana@example.com');
  // Those of a dialog, which covers everything.
  const classes = await coveringClasses(page);
  expect(classes).not.toBe('');
  const contents = {
    'Textos de afuera': `${Object.values(html).join('')}<p>Fin</p>`.replace('CLASSES', classes),
    'Fórmulas y diagramas': JSON.stringify(Object.values(blocks)),
  };

  const stranger = await theStage.profile();
  const asked: string[] = [];
  await stranger.route('https://elsewhere.example/**', (route) => {
    asked.push(route.request().url());
    return route.abort();
  });
  for (const [name, content] of Object.entries(contents)) {
    const { id } = await call(page, 'create-document', { workspace_id, name, content });
    const publication = { kind: 'document', id, action: 'publish' };
    const { slug } = await call<{ slug: string }>(page, 'manage-publications', publication);
    const published = await stranger.open(`/share/${slug}`);
    await published.getByRole('heading', { name, exact: true }).waitFor();
    if (content.startsWith('[')) {
      await expect.poll(() => published.locator('main svg[id], main .katex').count()).toBe(4);
    } else {
      await published.getByText('Fin', { exact: true }).waitFor({ state: 'attached' });
    }
    expect([name, ...(await wrongsOf(published)), ...asked]).toEqual([name]);
  }
});

/** Classes of the application that fix an element over the whole window. */
const coveringClasses = (page: Page) =>
  page.evaluate(() =>
    [...document.styleSheets]
      .flatMap((sheet) => [...sheet.cssRules])
      .filter((rule) => rule instanceof CSSStyleRule)
      .filter(({ style }) => style.position === 'fixed' && style.inset === '0px')
      .flatMap(({ selectorText }) => /^\.([\w-]+)$/.exec(selectorText)?.[1] ?? [])
      .join(' '),
  );

/** What a text must not do to the page that shows it. */
const wrongsOf = (page: Page) =>
  page.evaluate(() => {
    const wrongs: string[] = [];
    if (document.querySelector('form, input, textarea, select, button, iframe, object, embed')) {
      wrongs.push('fields or frames');
    }
    if ('got' in window) wrongs.push('a script');
    for (const shown of document.querySelectorAll('header, h1')) {
      const { left, top, height } = shown.getBoundingClientRect();
      const there = document.elementFromPoint(left + 5, top + height / 2);
      if (!shown.contains(there)) wrongs.push(`${shown.tagName} is covered`);
    }
    return wrongs;
  });
