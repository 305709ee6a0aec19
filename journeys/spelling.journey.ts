import { expect, it } from 'vitest';
import { call } from './calls';
import { stage } from './harness';
import { writeBehind } from './openText';
import { confirmedAccount, signIn } from './people';
import { makeWorkspace } from './workspaceScreen';

const theStage = stage();

it('misspelt words are counted, shown where they stand, and corrected in one step', async () => {
  await confirmedAccount(theStage, 'ana@example.com', { terms: true });
  const workspace = await makeWorkspace(theStage, 'ana@example.com', 'Norte');
  const device = await theStage.profile();
  const page = await signIn(device, 'ana@example.com');
  const content = '<p>La cancion es linda. Tenés razón.</p><p>Madrid es grande.</p>';
  const { id } = await call(page, 'create-document', {
    workspace_id: workspace,
    name: 'x',
    content,
  });
  // The text opens to be read, and goes on in another editor when it can be shared.
  const shared = '**/document-yjs';
  await device.route(shared, (route) => route.fulfill({ json: { success: false, error: 'x' } }));
  await page.goto(`${theStage.url}/workspace?tab=documents&ws=${workspace}&doc=${id}`);
  await page.locator('.bn-editor[contenteditable=false]').getByText('Madrid').waitFor();
  await device.unroute(shared);

  const corner = page.locator('#qv-corner-stack');
  await corner.getByText('1 falta de ortografía').waitFor();
  await writeBehind(page, 'Madrid es grande.', ' Otra cancion.');
  const pill = corner.getByText('2 faltas de ortografía');
  await pill.hover();
  const marked = () => page.evaluate(() => [...(CSS.highlights.get('qv-faltas') ?? [])].join());
  await expect.poll(marked).toBe('cancion,cancion');
  await page.getByRole('button', { name: 'Corregir' }).click();
  await page.getByText('La canción es linda. Tenés razón.').waitFor();
  await page.getByText('Madrid es grande. Otra canción.').waitFor();
  await pill.waitFor({ state: 'detached' });
  expect(device.errors).toEqual([]);
});
