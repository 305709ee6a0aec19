import type { BrowserContext, Page } from 'playwright-core';
import type { TestPerson } from '../server/testing/server';

const EDITS = 200;
const EDIT_EVERY_MS = 40;
const EDITOR = '.bn-editor[contenteditable=true]';

/** A document is open in two pages: how long after a key is pressed in one the other shows the letter. */
export async function editUntilOthersSeeIt(
  context: BrowserContext,
  person: TestPerson,
  url: string,
) {
  const { body } = await person.call('get-user-workspaces', {}, 'GET');
  const [{ id: workspace_id }] = body.data;
  const terms = { documento: 'terminos', version: 'current' };
  await person.call('registrar-consentimiento', terms);
  await person.call('update-workspace', { workspace_id, settings: { ws_type: 'work' } }, 'PUT');
  const created = await person.call('create-document', { workspace_id, name: 'Juntos' });
  const open = async () => {
    const page = await context.newPage();
    await page.goto(
      `${url}/workspace?tab=documents&ws=${workspace_id}&doc=${created.body.data.id}`,
    );
    await page.locator(EDITOR).click();
    return page;
  };
  const [reader, writer] = [await open(), await open()];
  const seen = timesOfLetters(reader);
  const pressed = timesOfKeys(writer);
  await writer.waitForTimeout(500);
  await writer.keyboard.type('x'.repeat(EDITS), { delay: EDIT_EVERY_MS });
  const [from, to] = await Promise.all([pressed, seen]);
  const waits = to.map((time, index) => time - (from[index] ?? 0)).sort((a, b) => a - b);
  const [middle = 0, late = 0] = [waits[EDITS / 2], waits[EDITS * 0.95]];
  console.log(
    `until others see a key   ${middle.toFixed(0)} ms, 95 of 100 within ${late.toFixed(0)} ms`,
  );
}

const timesOfKeys = (page: Page) =>
  page.evaluate((edits) => {
    const times: number[] = [];
    return new Promise<number[]>((resolve) => {
      window.addEventListener(
        'keydown',
        () => {
          if (times.push(performance.timeOrigin + performance.now()) === edits) resolve(times);
        },
        true,
      );
    });
  }, EDITS);

const timesOfLetters = (page: Page) =>
  page.evaluate(
    ([selector, edits]) => {
      const times: number[] = [];
      return new Promise<number[]>((resolve) => {
        const editor = document.querySelector(selector);
        new MutationObserver(() => {
          const letters = editor?.textContent?.match(/x/g)?.length ?? 0;
          while (times.length < Math.min(letters, edits)) {
            times.push(performance.timeOrigin + performance.now());
          }
          if (times.length === edits) resolve(times);
        }).observe(document.body, {
          subtree: true,
          childList: true,
          characterData: true,
        });
      });
    },
    [EDITOR, EDITS] as const,
  );
