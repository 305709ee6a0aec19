import type { Locator, Page } from 'playwright-core';
import type { Profile } from './harness';

/** Opens a document to write in it. */
export async function openText(person: Profile, workspace: string, id: number): Promise<Page> {
  const page = await person.open(`/workspace?tab=documents&ws=${workspace}&doc=${id}`);
  await text(page).waitFor();
  return page;
}

export const text = (page: Page) => page.locator('.bn-editor[contenteditable=true]');

/** What holds a line: of the text itself, or in a table. */
export const LINE = '.bn-inline-content, :is(td, th) > p';

/** The lines of a text, without the empty ones and other people's cursors. */
export const lines = (page: Page, area = 'body') =>
  page.locator(`${area} .bn-editor[contenteditable=true]`).evaluate(
    (editor, line) =>
      [...editor.querySelectorAll(line)]
        .map((line) => {
          const copy = line.cloneNode(true) as HTMLElement;
          for (const cursor of copy.querySelectorAll('.bn-collaboration-cursor__base'))
            cursor.remove();
          return copy.textContent ?? '';
        })
        .filter((line) => line.trim()),
    LINE,
  );

/** Each block's kind and words, with a dot for each level that it lies deeper. */
export const shape = (page: Page) =>
  text(page)
    .locator('.bn-block-content')
    .evaluateAll((blocks) =>
      blocks.map((block) => {
        let depth = '';
        for (let at = block.closest('.bn-block-group'); at; depth += '·')
          at = at.parentElement?.closest('.bn-block-group') ?? null;
        const cells = [...block.querySelectorAll('td, th')].map((cell) =>
          cell.innerHTML.replace(/<br>/g, '/').replace(/<[^>]*>/g, ''),
        );
        const tick = block.querySelector('input:checked') ? '✓ ' : '';
        const words = cells.length > 0 ? cells.join('|') : tick + block.textContent;
        return `${depth.slice(1)}${block.getAttribute('data-content-type')} ${words}`.trim();
      }),
    );

/** At the speed of a quick typist, behind a line that begins with some words. */
export async function writeBehind(page: Page, line: string, words: string) {
  await text(page).getByText(line).click();
  await page.keyboard.press('End');
  await page.keyboard.type(words, { delay: 30 });
}

/** What others have copied, by type, and files of their own making. */
export const paste = (
  page: Page,
  types: Record<string, string>,
  files: { name: string; type: string }[] = [],
) =>
  page.evaluate(
    async ([types, files]) => {
      const clipboardData = new DataTransfer();
      for (const [type, data] of Object.entries(types)) clipboardData.setData(type, data);
      for (const { name, type } of files) {
        const canvas = new OffscreenCanvas(30, 20);
        canvas.getContext('2d')?.fillRect(0, 0, 30, 20);
        clipboardData.items.add(new File([await canvas.convertToBlob()], name, { type }));
      }
      const event = new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true });
      document.activeElement?.dispatchEvent(event);
    },
    [types, files] as const,
  );

/** What others get of that type where the selection is copied. */
export const copy = (page: Page, type: string) =>
  page.evaluate((type) => {
    const clipboardData = new DataTransfer();
    const event = new ClipboardEvent('copy', { clipboardData, bubbles: true, cancelable: true });
    document.activeElement?.dispatchEvent(event);
    return clipboardData.getData(type);
  }, type);

/** Leads a line by its grip to the end of another one, and so far to the right. There it may rest for a moment. */
export async function dragLine(
  from: Locator,
  to: Locator,
  { right = 0, rests = false } = {},
): Promise<void> {
  const page = from.page();
  await from.hover();
  const grip = await page.getByRole('button', { name: 'Abrir menú de bloque' }).boundingBox();
  const target = await to.boundingBox();
  if (!grip || !target) throw new Error('Nothing to hold, or nowhere to go');
  const [x, y] = [grip.x + grip.width / 2, grip.y + grip.height / 2];
  await page.mouse.move(x, y);
  await page.mouse.down();
  // The first that the page hears of a flick lies on the next line.
  await page.mouse.move(x, y + 20);
  const end = target.y + target.height - 1;
  await page.mouse.move(x + right, end, { steps: 6 });
  if (rests) {
    await page.waitForTimeout(700);
    await page.mouse.move(x + right + 1, end);
  }
  await page.mouse.up();
}
