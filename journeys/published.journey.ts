import type { BrowserContext } from 'playwright-core';
import { expect, it } from 'vitest';
import { call } from './calls';
import { expireSession, renewSession } from './expiry';
import { stage } from './harness';
import { confirmedAccount, signIn } from './people';
import { makeWorkspace } from './workspaceScreen';

const theStage = stage();

it('a published document is read with its pictures by anybody with the link, until it is taken back', async () => {
  await confirmedAccount(theStage, 'ana@example.com', { terms: true });
  const workspace_id = await makeWorkspace(theStage, 'ana@example.com', 'Norte');
  const page = await signIn(await theStage.profile(), 'ana@example.com');
  const picture = await page.evaluate(async (workspace) => {
    const canvas = new OffscreenCanvas(7, 7);
    canvas.getContext('2d')?.fillRect(0, 0, 7, 7);
    const path = `editor-assets/${workspace}/${crypto.randomUUID()}.png`;
    await fetch(`/storage/v1/object/${path}`, {
      method: 'POST',
      headers: {
        authorization: `Bearer ${localStorage.getItem('authToken')}`,
        'content-type': 'image/png',
      },
      body: await canvas.convertToBlob(),
    });
    return `${location.origin}/storage/v1/object/public/${path}`;
  }, workspace_id);
  const { id } = await call(page, 'create-document', { workspace_id, name: 'Guía' });
  const inside = { workspace_id, parent_document_id: id, name: 'Anexo' };
  const annex = await call(page, 'create-document', { ...inside, content: '<p>Al final</p>' });
  const link = { type: 'docref', props: { docId: String(annex.id), title: 'Más abajo' } };
  const content = JSON.stringify([
    { type: 'image', props: { url: picture, name: 'Plano' } },
    { type: 'paragraph', content: [link] },
  ]);
  await call(page, 'update-document', { id, content }, 'PUT');
  const publication = { kind: 'document', id };
  const { slug } = await call<{ slug: string }>(page, 'manage-publications', {
    ...publication,
    action: 'publish',
    include_tree: true,
  });

  const stranger = await theStage.profile();
  const published = await stranger.open(`/share/${slug}`);
  await published.getByRole('heading', { name: 'Guía' }).waitFor();
  const width = () =>
    published.getByAltText('Plano').evaluate((image: HTMLImageElement) => image.naturalWidth);
  await expect.poll(width).toBe(7);
  await published.getByRole('link', { name: 'Anexo' }).click();
  await published.getByText('Al final').waitFor();
  await published.goBack();
  await published.getByRole('link', { name: 'Más abajo' }).click();
  await published.getByText('Al final').waitFor();
  expect(stranger.errors).toEqual([]);

  // Whoever is signed in reads what a stranger does, and nothing of their own is asked for.
  const owner = page.context();
  const asked = async (reader: BrowserContext) => {
    const tab = await reader.newPage();
    const addresses: string[] = [];
    tab.on('request', (request) => addresses.push(new URL(request.url()).pathname));
    tab.on('websocket', (socket) => addresses.push(new URL(socket.url()).pathname));
    await tab.goto(`${theStage.url}/share/${slug}`);
    await tab.getByAltText('Plano').waitFor();
    await tab.waitForLoadState('networkidle');
    await tab.close();
    return addresses.filter((address) => /^\/(functions|realtime|rest|auth)\//.test(address));
  };
  await expireSession(theStage, owner);
  for (const reader of [stranger, owner]) {
    expect(await asked(reader)).toEqual(['/functions/v1/get-shared-document']);
  }
  await renewSession(theStage, owner);

  await call(page, 'manage-publications', { ...publication, action: 'unpublish' });
  await published.reload();
  await published.getByRole('heading', { name: 'Esta página ya no está' }).waitFor();
});
