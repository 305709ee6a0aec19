import type { Page } from 'playwright-core';
import { beforeAll, expect, it } from 'vitest';
import { call } from './calls';
import { type Profile, stage } from './harness';
import { copy, openText, paste, shape, text } from './openText';
import { settleAna } from './workspaceScreen';

const theStage = stage();

let workspace: string;
let ana: Profile;
let home: Page;

beforeAll(async () => {
  ({ workspace, ana, home } = await settleAna(theStage));
});

const PICTURE = '<img src="data:image/gif;base64,R0lGODlhAQABAAAAACw=" width="300">';
const ICON = '<img src="data:," alt="🙂" width="18">';

/** What the clipboard holds, and what then stands behind "Son ". */
it.each<[string, Record<string, string>, string[]]>([
  [
    'a word processor’s text keeps its formats, also with numbers that Markdown knows',
    {
      'text/plain': 'Plan\n1. Uno\n2. Dos',
      'text/html':
        '<p>Plan</p><ol><li>Uno <b>ya</b></li><li><a href="https://a.b">Dos</a></li></ol><img src="file:///C:/x.png">',
    },
    ['paragraph Son Plan', 'numberedListItem Uno ya', 'numberedListItem Dos'],
  ],
  [
    'HTML that only wraps a text leaves it Markdown',
    { 'text/plain': '# Hola\n- uno', 'text/html': '<div># Hola</div><div>- uno</div>' },
    ['paragraph Son', 'heading Hola', 'bulletListItem uno'],
  ],
  [
    'code from an editor holds neither formulas nor tags',
    { 'text/plain': 'suma($a,$b) < List<T>', 'vscode-editor-data': '{"mode":"php"}' },
    ['paragraph Son suma($a,$b) < List<T>'],
  ],
  [
    'the words of a board come without its drawing, in the lines that somebody wrote',
    {
      'text/plain':
        '{"type":"excalidraw/clipboard","elements":[{"text":"Llamar\\na Eva","originalText":"Llamar a Eva"},{"type":"arrow"}]}',
    },
    ['paragraph Son Llamar a Eva'],
  ],
  [
    'nor does what is backquoted',
    { 'text/plain': 'usar `$a` y `$b`' },
    ['paragraph Son usar `$a` y `$b`'],
  ],
  [
    'Markdown is read around a formula',
    { 'text/plain': '- **uno**\n- dos\n\n$$\nx^2\n$$\n\nfin' },
    ['paragraph Son', 'bulletListItem uno', 'bulletListItem dos', 'math x2', 'paragraph fin'],
  ],
  [
    'cells stand below the line, and two paragraphs in one stay apart',
    {
      'text/plain': 'a\nb\tc',
      'text/html': '<table><tr><td><p>a</p><p>b</p></td><td>c</td></tr></table>',
    },
    ['paragraph Son', 'table a/b|c'],
  ],
  [
    'one cell of a spreadsheet goes into the sentence',
    { 'text/plain': '120\r\n', 'text/html': '<table><tr><td>120</td></tr></table>' },
    ['paragraph Son 120'],
  ],
  [
    'an online word processor’s ticks stay',
    {
      'text/plain': 'uno\ndos\ntres',
      'text/html':
        '<p>uno</p><ul><li role="checkbox" aria-checked="true"><img src="data:,"><p>dos</p></li><li role="checkbox" aria-checked="false"><p>tres</p></li></ul>',
    },
    ['paragraph Son uno', 'checkListItem ✓ dos', 'checkListItem tres'],
  ],
  [
    'pictures stand behind the line, the item or the table that they were in, and icons are words',
    {
      'text/plain': 'x',
      'text/html': `<p>Uno ${PICTURE} y ${ICON}</p><ul><li>dos ${PICTURE}</li></ul><table><tr><td>tres ${PICTURE}</td><td>b</td></tr></table>`,
    },
    [
      'paragraph Son Uno y 🙂',
      ...['image', 'bulletListItem dos', '·image', 'table tres|b', 'image'],
    ],
  ],
  [
    'a word processor’s inner list is one, whatever its marks are',
    {
      'text/plain': 'x',
      'text/html': ['1.|uno', 'a.|dos', '§|tres']
        .map((item) => item.split('|'))
        .map(
          ([mark, words], level) =>
            `<p class="MsoListParagraph" style="mso-list:l0 level${level + 1} lfo1"><span style="mso-list:Ignore">${mark}<span>&nbsp; </span></span><b>${words}</b></p>`,
        )
        .toSpliced(0, 0, '<p>Plan</p>')
        .join(''),
    },
    [
      'paragraph Son Plan',
      'numberedListItem uno',
      '·numberedListItem dos',
      '··bulletListItem tres',
    ],
  ],
  [
    'what a PDF has one sign for is found by its letters',
    { 'text/plain': 'la o\uFB01cina de 20 m² es am\u00ADplia' },
    ['paragraph Son la oficina de 20 m² es amplia'],
  ],
  [
    'several lines begin in the sentence',
    { 'text/plain': 'uno 2 * 3\ndos <b> &amp;\n' },
    ['paragraph Son uno 2 * 3', 'paragraph dos <b> &amp;'],
  ],
])('%s', async (_, types, expected) => {
  const fields = { workspace_id: workspace, name: 'Acta', content: '<p>Son</p>' };
  const page = await openText(ana, workspace, (await call(home, 'create-document', fields)).id);
  await text(page).getByText('Son').click();
  await page.keyboard.press('End');
  await page.keyboard.type(' ');
  await paste(page, types);
  const written = async () => (await shape(page)).filter((line) => line !== 'paragraph');
  await expect.poll(written).toEqual(expected);
  if (types['text/html']?.includes('file:')) {
    await page.getByRole('status').getByText('Las imágenes no se pegaron').waitFor();
  }
  await page.close();
});

const CELLS = {
  'text/plain': 'a\tb\nc\td',
  'text/html': '<table><tr><td>a</td><td>b</td></tr><tr><td>c</td><td>d</td></tr></table>',
};

it.each([
  { of: 'cells', types: CELLS, expected: ['table a|b|c|d', 'paragraph y más'] },
  {
    of: 'Markdown',
    types: { 'text/plain': '# Plan\n- uno' },
    expected: ['heading Plan', 'bulletListItem uno y más'],
  },
])('$of take the place of a text that is selected whole', async ({ types, expected }) => {
  const fields = { workspace_id: workspace, name: 'Acta', content: '<p>Uno</p><p>Dos</p>' };
  const page = await openText(ana, workspace, (await call(home, 'create-document', fields)).id);
  await text(page).getByText('Dos').click();
  for (const key of ['Control+a', 'Control+a']) await page.keyboard.press(key);
  await paste(page, types);
  await page.keyboard.type(' y más');
  const written = async () => (await shape(page)).map((line) => line.replace(/ +/g, ' '));
  await expect.poll(written).toEqual(expected);
  await page.close();
});

it('one writes on in the last cell that was pasted into a table, and pictures stand behind it', async () => {
  const content = '<table><tr><td>uno</td><td>dos</td></tr></table><p>Fin</p>';
  const fields = { workspace_id: workspace, name: 'Acta', content };
  const page = await openText(ana, workspace, (await call(home, 'create-document', fields)).id);
  await text(page).getByText('uno').click();
  await paste(page, CELLS);
  await page.keyboard.type('!');
  await expect.poll(() => shape(page)).toEqual(['table a|b|c|d!', 'paragraph Fin']);
  await paste(page, { 'text/html': `<p>Ver ${PICTURE}</p>` });
  const written = ['table a|b|c|d!Ver', 'image', 'paragraph Fin'];
  await expect.poll(() => shape(page)).toEqual(written);
  await page.close();
});

it('the address of a document becomes a reference that opens it', async () => {
  const create = async (name: string): Promise<number> =>
    (await call(home, 'create-document', { workspace_id: workspace, name })).id;
  const pointedAt = await create('Pauta de redes');
  const page = await openText(ana, workspace, await create('Acta'));
  await text(page).click();
  await page.keyboard.type('Ver ');
  const address = `${theStage.url}/workspace?tab=docs&doc=${pointedAt}`;
  await paste(page, { 'text/plain': address });
  await text(page).getByText('Pauta de redes').click();
  await page.waitForURL(`**doc=${pointedAt}`);
  await page.close();
});

it('what is copied within a line is its words alone, and several lines are Markdown', async () => {
  const content = '<p>npm <b>run</b> build</p><ul><li>dos</li><li>tres</li></ul>';
  const fields = { workspace_id: workspace, name: 'Acta', content };
  const page = await openText(ana, workspace, (await call(home, 'create-document', fields)).id);
  const copied = async (keys: string[]) => {
    await text(page).getByText('npm').click();
    await page.keyboard.press('Home');
    for (const key of keys) await page.keyboard.press(key);
    return copy(page, 'text/plain');
  };
  expect(await copied(['Shift+End'])).toBe('npm run build');
  expect(await copied(['Control+a', 'Control+a'])).toMatch(/^npm \*\*run\*\* build\n.*tres$/s);
  await page.close();
});
