import type { Page } from 'playwright-core';
import { at, middleOf, report } from './report';
import { type Setting, serverApart } from './setting';
import { signedIn } from './signedIn';

const EDITS = 200;
const EDIT_EVERY_MS = 40;
const EDITOR = '.bn-editor[contenteditable=true]';

/** A document is open in two pages: how long after a key is pressed in one the other shows the letter. */
export async function editUntilOthersSeeIt({ browser, buildDir }: Setting): Promise<void> {
  const { url, people, workspaceId: workspace_id, stop } = await serverApart({ buildDir });
  const context = await signedIn(browser, people[0]);
  const created = await people[0].call('create-document', { workspace_id, name: 'Juntos' });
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
  const waits = to.map((time, index) => time - (from[index] ?? 0));
  report('until others see a key', { value: middleOf(waits), unit: 'ms', goal: 50 });
  report('  95 of 100 within', { value: at(waits, 0.95), unit: 'ms', goal: 100 });
  await context.close();
  await stop();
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
