import type { Page } from 'playwright-core';
import type { Profile } from './harness';

/** Opens a document to write in it. */
export async function openText(person: Profile, workspace: string, id: number): Promise<Page> {
  const page = await person.open(`/workspace?tab=documents&ws=${workspace}&doc=${id}`);
  await text(page).waitFor();
  return page;
}

export const text = (page: Page) => page.locator('.bn-editor[contenteditable=true]');

/** The lines of a text, without the empty ones and other people's cursors. */
export const lines = (page: Page) =>
  text(page).evaluate((editor) =>
    [...editor.querySelectorAll('.bn-inline-content')]
      .map((line) => {
        const copy = line.cloneNode(true) as HTMLElement;
        for (const cursor of copy.querySelectorAll('.bn-collaboration-cursor__base'))
          cursor.remove();
        return copy.textContent ?? '';
      })
      .filter((line) => line.trim()),
  );

/** At the speed of a quick typist, behind a line that begins with some words. */
export async function writeBehind(page: Page, line: string, words: string) {
  await text(page).getByText(line).click();
  await page.keyboard.press('End');
  await page.keyboard.type(words, { delay: 30 });
}
