import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { type Profile, stage } from './harness';
import { lines } from './openText';
import { signedIn } from './writers';
import { makeText, makeWriters } from './writtenTexts';

const theStage = stage();

/** Hears what others say so much later. */
async function slowly(device: Profile, ms: number) {
  await device.routeWebSocket(/realtime/, (page) => {
    const server = page.connectToServer();
    server.onMessage((message) => void setTimeout(() => page.send(message), ms));
  });
}

const RESHAPED = {
  'makes a heading of it': ['Home', 'Control+Alt+1'],
  'parts it': ['Home', 'Control+ArrowRight', 'Enter'],
};

async function at(page: Page, words: string) {
  await page.locator('.bn-editor').getByText(words).click();
  await page.keyboard.press('End');
}

it.each(Object.entries(RESHAPED))(
  'the last words of whoever has gone stay in their line, though a colleague %s before hearing them',
  async (_how, keys) => {
    const { people, program, workspace } = await makeWriters(theStage.server);
    const text = await makeText(theStage.server, 'document', { workspace, program });
    const [ana, beto] = [await theStage.profile(), await theStage.profile()];
    await signedIn(ana, people[0]);
    await signedIn(beto, people[1]);
    await slowly(beto, 1_000);
    const [hers, his] = [await ana.open(text.path), await beto.open(text.path)];
    await at(his, 'b0');
    await at(hers, 'b0');
    await hers.keyboard.type(' uno dos');
    await expect.poll(() => lines(his)).toContain('b0 uno dos');
    await hers.keyboard.type(' tres');
    await hers.waitForTimeout(300);
    await hers.close();
    for (const key of keys) await his.keyboard.press(key);
    const words = async (page: Page) => (await lines(page)).join(' ').split(/\s+/).filter(Boolean);
    const all = ['a0', 'b0', 'uno', 'dos', 'tres', 'c0', 'd0', 'p0'];
    await expect.poll(() => words(his), { timeout: 25_000 }).toEqual(all);
    const back = await ana.open(text.path);
    await expect.poll(() => words(back), { timeout: 15_000 }).toEqual(all);
    await his.waitForTimeout(3_000);
    expect(await words(his)).toEqual(all);
    await Promise.all([back.close(), his.close()]);
  },
  90_000,
);
