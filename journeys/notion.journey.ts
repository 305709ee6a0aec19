import { afterAll, expect, it } from 'vitest';
import { startFakeNotion, words } from '../server/testing/fakeNotion';
import type { Document } from '../src/records/document';
import { call } from './calls';
import { stage } from './harness';
import { confirmedAccount, signIn } from './people';
import { makeWorkspace, shows } from './workspaceScreen';

const notion = await startFakeNotion();
afterAll(() => notion.stop());
const theStage = stage(notion.settings);
const EMAIL = 'ana@example.com';

it('pages of Notion become a tree of documents that name each other', async () => {
  const linkTo = (id: string) => ({
    type: 'paragraph',
    paragraph: words('ver la otra', { href: `/${id}` }),
  });
  const [home, plan] = ['a'.repeat(32), 'b'.repeat(32)];
  const picture = { type: 'image', image: { type: 'file', file: { url: notion.picture } } };
  notion.pages.push(
    { id: plan, title: 'Plan', parent: home, blocks: [linkTo(home), picture] },
    { id: home, title: 'Casa', blocks: [linkTo(plan)] },
    { id: 'c'.repeat(32), title: 'Vacía', blocks: [] },
    { id: 'd'.repeat(32), title: 'Rota' },
  );
  await confirmedAccount(theStage, EMAIL, { terms: true });
  const workspace_id = await makeWorkspace(theStage, EMAIL, 'Norte');
  const ana = await theStage.profile();
  const page = await signIn(ana, EMAIL);
  await shows(page, 'Norte');
  await page.goto(`${theStage.url}/workspace?tab=docs&ws=${workspace_id}`);
  await page.getByRole('button', { name: 'Nuevo', exact: true }).click();
  await page.getByRole('menuitem', { name: 'Desde Notion' }).click();

  const dialog = page.getByRole('dialog', { name: 'Editar Workspace' });
  await dialog.getByRole('button', { name: 'Conectar con Notion' }).click();
  await dialog.getByText('Conectado a «Casa»').waitFor();
  await dialog.getByRole('button', { name: 'Importar páginas de Notion' }).click();
  await dialog
    .getByText('✓ 2 documentos importados · 1 sin contenido omitido · 1 fallaron.')
    .waitFor();
  notion.forget();

  const asked = { workspace_id };
  const listed = await call<Document[]>(page, 'get-documents-with-associations', asked, 'GET');
  const byName = new Map(
    listed.map((each) => [each.name.replace(/ \(Notion Import .*/, ''), each]),
  );
  const made = byName.get('Plan');
  expect([...byName.keys()].sort()).toEqual(['Casa', 'Plan']);
  expect(made?.parent_document_id).toBe(byName.get('Casa')?.id);

  await page.goto(`${theStage.url}/workspace?doc=${made?.id}&ws=${workspace_id}`);
  const image = page.locator('.bn-editor .bn-visual-media');
  await expect.poll(() => image.evaluate((img: HTMLImageElement) => img.naturalWidth)).toBe(1);
  await page.locator('.bn-editor').getByText('Casa').click();
  await page.waitForURL(`**doc=${byName.get('Casa')?.id}**`);
});
