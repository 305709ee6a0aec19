import type { Page } from 'playwright-core';
import { beforeAll, expect, it } from 'vitest';
import { call } from './calls';
import { type Profile, stage } from './harness';
import { openText, shape, text } from './openText';
import { settleAna } from './workspaceScreen';

const theStage = stage();

let workspace: string;
let ana: Profile;
let home: Page;

beforeAll(async () => {
  ({ workspace, ana, home } = await settleAna(theStage));
});

const TABLE = '<table><tr><td>a</td><td>b</td></tr><tr><td>c</td><td>d</td></tr></table>';

/** Keys are named as the browser names them; anything else is typed. */
async function press(page: Page, keys: readonly string[]) {
  for (const key of keys) {
    if (/^[A-Z]\w+(?:\+\w+)?$/.test(key)) await page.keyboard.press(key);
    else await page.keyboard.type(key);
  }
}

it.each<[string, string, string[], string[]]>([
  [
    'Tab goes through a table',
    `<p>fin</p>${TABLE}`,
    ['ArrowDown', 'End', 'Tab', 'x', 'Tab', 'y', 'Shift+Tab', 'z'],
    ['paragraph fin', 'table a|z|y|d'],
  ],
  [
    'behind its last cell one writes on below it',
    '<table><tr><td>a</td><td>fin</td></tr></table>',
    ['Tab', 'x'],
    ['table a|fin', 'paragraph x'],
  ],
  [
    'Enter in its last row leads to the line below',
    '<table><tr><td>fin</td><td>b</td></tr></table><p>dos</p>',
    ['Enter', 'x'],
    ['table fin|b', 'paragraph xdos'],
  ],
  [
    'below code at the end of a text one writes on',
    '<pre><code>fin</code></pre>',
    ['ArrowDown', 'x'],
    ['codeBlock fin', 'paragraph x'],
  ],
  [
    'a text that begins with a table is selected whole, and replaced',
    `${TABLE}<p>fin</p>`,
    ['Control+a', 'Control+a', 'x'],
    ['paragraph x'],
  ],
  [
    'of a text with a table, the cell is selected first',
    '<p>uno</p><table><tr><td>a</td><td>fin</td></tr></table>',
    ['Control+a', 'x'],
    ['paragraph uno', 'table a|x'],
  ],
  [
    'Tab and Shift+Tab move an item of a list',
    '<ul><li>uno</li><li>fin</li></ul>',
    ['Tab', 'Enter', 'x', 'Shift+Tab', 'Tab', 'Shift+Tab'],
    ['bulletListItem uno', '·bulletListItem fin', 'bulletListItem x'],
  ],
  [
    'a Tab with nothing to do, and Escape, leave the cursor where it is',
    '<p>fin</p>',
    ['Tab', ' dos', 'Escape', ' tres'],
    ['paragraph fin dos tres'],
  ],
  [
    'Delete above a table selects it first',
    `<p>fin</p>${TABLE}`,
    ['Delete'],
    ['paragraph fin', 'table a|b|c|d'],
  ],
  ['and the next one removes it', `<p>fin</p>${TABLE}`, ['Delete', 'Delete'], ['paragraph fin']],
  [
    'an empty line above a table can be removed',
    `<p>fin</p>${TABLE}`,
    ['Enter', 'Delete', 'x'],
    ['paragraph fin', 'table xa|b|c|d'],
  ],
  [
    'Backspace below a divider selects it first',
    '<p>uno</p><hr><p>fin</p>',
    ['Home', 'Backspace'],
    ['paragraph uno', 'divider', 'paragraph fin'],
  ],
  [
    'Backspace below a folded list opens it first',
    JSON.stringify([
      { type: 'toggleListItem', content: 'uno', children: [{ type: 'paragraph', content: 'dos' }] },
      { type: 'paragraph', content: 'fin' },
    ]),
    ['Home', 'Backspace', 'x'],
    ['toggleListItem uno', '·paragraph dos', 'paragraph xfin'],
  ],
  [
    'Enter on an empty item of an inner list goes one level up',
    '<ul><li>uno<ul><li>fin</li></ul></li></ul>',
    ['Enter', 'Enter', 'x'],
    ['bulletListItem uno', '·bulletListItem fin', 'bulletListItem x'],
  ],
  [
    'Enter on an empty line at the end of a folding list goes on below it',
    JSON.stringify([
      { type: 'toggleListItem', content: 'uno' },
      { type: 'paragraph', content: 'fin' },
    ]),
    ['Tab', 'Enter', 'dos', 'Enter', 'Enter', 'x'],
    ['toggleListItem uno', '·paragraph fin', '·paragraph dos', 'paragraph x'],
  ],
  [
    'an undoing takes the word first, and not the list that it was begun with',
    '<p>fin</p>',
    ['Enter', '- algo', 'Control+z', 'x'],
    ['paragraph fin', 'bulletListItem x'],
  ],
  [
    'three dashes are a divider, under which one goes on',
    '<p>fin</p><p>dos</p>',
    [' -- a', 'Enter', '---', 'x'],
    ['paragraph fin — a', 'divider', 'paragraph x', 'paragraph dos'],
  ],
])('%s', async (_, content, keys, expected) => {
  const fields = { workspace_id: workspace, name: 'Acta', content };
  const page = await openText(ana, workspace, (await call(home, 'create-document', fields)).id);
  await text(page).getByText('fin').click();
  await press(page, ['End', ...keys]);
  const written = async () => (await shape(page)).filter((line) => line !== 'paragraph');
  await expect.poll(written).toEqual(expected);
  await page.close();
});

it('below a new table one writes on', async () => {
  const fields = { workspace_id: workspace, name: 'Acta', content: '' };
  const page = await openText(ana, workspace, (await call(home, 'create-document', fields)).id);
  await text(page).click();
  await press(page, ['/tabla']);
  await page.getByRole('option', { name: 'Tabla' }).click();
  await press(page, ['x', 'Control+End', 'y']);
  await expect.poll(() => shape(page)).toEqual(['table x|||||', 'paragraph y']);
  await page.close();
});

it('Escape and then Tab lead out of a text', async () => {
  const fields = {
    workspace_id: workspace,
    name: 'Acta',
    content: '<ul><li>a</li><li>b</li></ul>',
  };
  const page = await openText(ana, workspace, (await call(home, 'create-document', fields)).id);
  await text(page).getByText('b').click();
  await press(page, ['Escape', 'Tab']);
  expect(await text(page).evaluate((editor) => editor.contains(document.activeElement))).toBe(
    false,
  );
  expect(await shape(page)).toContain('bulletListItem b');

  // Back into it, and on without another Escape.
  await press(page, ['Shift+Tab']);
  expect(await text(page).evaluate((editor) => editor === document.activeElement)).toBe(true);
  await press(page, ['Shift+Tab']);
  expect(await text(page).evaluate((editor) => editor === document.activeElement)).toBe(false);
  expect(await shape(page)).toContain('bulletListItem b');
  await page.close();
});

it('those who can’t see hear what a text is, how to format and leave it, and what Tab would write', async () => {
  const entities = [{ canonical_name: 'Clara Gómez', type: 'person' }];
  await call(home, 'upsert-knowledge', { workspace_id: workspace, entities });
  const fields = { workspace_id: workspace, name: 'Acta', content: '<p>Uno</p>' };
  const page = await openText(ana, workspace, (await call(home, 'create-document', fields)).id);
  const note = page.getByRole('textbox', { name: 'Acta', exact: true });
  expect(await note.getAttribute('aria-description')).toContain('Alt+F10');
  await note.getByText('Uno').click();
  await press(page, ['Alt+F10']);
  await page.locator('.bn-formatting-toolbar button:focus').waitFor();
  await press(page, ['Escape', 'ArrowRight', ' con Cla']);
  const told = page.getByRole('status').getByText('Clara Gómez, Persona: Tab lo escribe');
  await told.waitFor({ state: 'attached' });
  await press(page, ['Tab']);
  await expect.poll(() => shape(page)).toContain('paragraph Uno con Clara Gómez');
  await page.close();
});
