import { expect, it } from 'vitest';
import { stage } from './harness';
import { confirmedAccount, signIn } from './people';
import { makeWorkspace } from './workspaceScreen';

const theStage = stage();

it('a stored picture opens by its signed address alone, and a stored page never runs here', async () => {
  await confirmedAccount(theStage, 'ana@example.com', { terms: true });
  const workspace = await makeWorkspace(theStage, 'ana@example.com', 'Norte');
  const page = await signIn(await theStage.profile(), 'ana@example.com');

  const { widths, spy } = await page.evaluate(async (workspace_id) => {
    const authorization = `Bearer ${localStorage.getItem('authToken')}`;
    const send = (address: string, type: string, body: BodyInit) =>
      fetch(address, { method: 'POST', headers: { authorization, 'content-type': type }, body });

    /** Answers the public address, which is what texts keep. */
    async function store(type: string, body: BodyInit): Promise<string> {
      const path = `editor-assets/${workspace_id}/${crypto.randomUUID()}.${type.split('/')[1]}`;
      await send(`/storage/v1/object/${path}`, type, body);
      return `${location.origin}/storage/v1/object/public/${path}`;
    }
    const canvas = new OffscreenCanvas(7, 7);
    canvas.getContext('2d')?.fillRect(0, 0, 7, 7);
    const picture = await store('image/png', await canvas.convertToBlob());
    const html = await store('text/html', '<script>document.title = "Ran"</script>');

    const urls = [picture, html];
    const asked = JSON.stringify({ workspace_id, urls });
    const reply = await send('/functions/v1/sign-assets', 'application/json', asked);
    const { signed } = await reply.json();
    const widthOf = async (address: string) => {
      const image = Object.assign(new Image(), { src: address });
      await image.decode().catch(() => {});
      return image.naturalWidth;
    };
    return { widths: [await widthOf(signed[picture]), await widthOf(picture)], spy: signed[html] };
  }, workspace);
  expect(widths).toEqual([7, 0]);

  const saved = page.waitForEvent('download');
  await page.evaluate((address) => location.assign(address), spy);
  expect((await saved).url()).toBe(spy);
  expect(await page.title()).not.toBe('Ran');
});
