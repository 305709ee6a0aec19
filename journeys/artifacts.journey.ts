import type { FrameLocator, Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { storeArtifact } from '../server/artifacts/store';
import { sql } from '../server/database/sql';
import { call } from './calls';
import { stage } from './harness';
import { confirmedAccount, signIn } from './people';
import { makeWorkspace } from './workspaceScreen';

const theStage = stage();

/** Counts presses, and says what it can reach of the application that shows it. */
const SPY = `<!doctype html><button>0</button><ul></ul><script>
  const button = document.querySelector('button');
  button.onclick = () => { button.textContent = Number(button.textContent) + 1; };
  const say = async (read) => {
    const found = await Promise.resolve().then(read).catch(() => null);
    const textContent = found ? 'reached' : 'refused';
    document.querySelector('ul').append(Object.assign(document.createElement('li'), { textContent }));
  };
  say(() => localStorage.getItem('authToken'));
  say(() => (window.opener ?? (parent === window ? null : parent)).document.title);
  say(() => fetch('/functions/v1/get-user-profile'));
</script>`;

async function works(shown: Page | FrameLocator) {
  const button = shown.getByRole('button', { name: /^\d+$/ });
  // The browser drops a press on a page that it hasn't painted yet.
  const pressed = async () => {
    await button.click();
    return Number(await button.textContent());
  };
  await expect.poll(pressed).toBeGreaterThan(0);
  await expect.poll(() => shown.getByRole('listitem').allTextContents()).toHaveLength(3);
  expect(new Set(await shown.getByRole('listitem').allTextContents())).toEqual(
    new Set(['refused']),
  );
}

it('an artifact runs wherever it is opened, reaches nothing of its viewer, and is deleted as itself', async () => {
  await confirmedAccount(theStage, 'ana@example.com', { terms: true });
  const workspace_id = await makeWorkspace(theStage, 'ana@example.com', 'Norte');
  const page = await signIn(await theStage.profile(), 'ana@example.com');
  const { services } = theStage.server;
  const ana = await services.db.one<{ id: string }>(sql`select id from users`);
  const { id: document } = await call(page, 'create-document', { workspace_id, name: 'Carpeta' });
  const about = { workspace_id, name: 'Contador', tipo: 'html', origen: 'claude' };
  const { id } = await storeArtifact(services, ana, { ...about, content: SPY });
  expect(id).toBe(document);
  await call(page, 'manage-artifact', { artifact_id: id, action: 'move', document_id: document });

  await page.goto(`${theStage.url}/workspace?tab=clips`);
  await page.getByRole('button', { name: 'Contador' }).click();
  await works(page.frameLocator('iframe[title="Contador"]'));
  const opened = page.context().waitForEvent('page');
  await page.getByRole('button', { name: 'Abrir aparte' }).click();
  // By itself it stands at our address, below words of ours.
  const apart = await opened;
  await apart.getByText('No escribas en ella ninguna contraseña').waitFor();
  await works(apart.frameLocator('iframe'));

  await page.getByRole('button', { name: 'Publicar artefacto' }).click();
  await page.getByRole('switch', { name: 'Enlace público' }).click();
  const link = page.getByText(/\/a\/[\w-]+$/);
  const published = await page.context().newPage();
  await published.goto(await link.innerText());
  await published.getByText('No escribas en ella ninguna contraseña').waitFor();
  await works(published.frameLocator('iframe[title="Contador"]'));
  await page.getByRole('button', { name: 'Listo' }).click();

  const other = await page.context().newPage();
  await other.goto(`${theStage.url}/workspace?tab=clips`);
  await other.getByRole('button', { name: 'Contador' }).click();
  const inOther = other.frameLocator('iframe[title="Contador"]').getByRole('button');
  await inOther.waitFor();
  await other.reload();
  await inOther.waitFor();

  // What the assistant saves next is there at once.
  await storeArtifact(services, ana, { ...about, artifact_id: id, content: '<h1>Nueva</h1>' });
  await page.frameLocator('iframe[title="Contador"]').getByText('Nueva').waitFor();
  await page.getByRole('button', { name: 'Más acciones' }).click();
  await page.getByRole('menuitem', { name: 'Eliminar…' }).click();
  await page.getByRole('button', { name: 'Eliminar', exact: true }).click();
  await expect.poll(() => page.getByRole('tab', { name: 'Contador' }).count()).toBe(0);
  await other.getByText('Ese artefacto no existe o ya no está.').waitFor();
  await page.reload();
  await page.getByRole('treeitem', { name: 'Carpeta' }).waitFor();
  await published.reload();
  await published.getByText('Esta página ya no está').waitFor();
});
