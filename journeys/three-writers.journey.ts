import { expect, it } from 'vitest';
import { stage } from './harness';
import { signedIn, type Trouble, writeTogether } from './writers';
import { makeText, makeWriters } from './writtenTexts';

const theStage = stage();

/** Of Ana's two tabs, Beto and Carla. `npm run writers` does the same with thousands of words. */
const TROUBLES: Partial<Record<number, Trouble>>[] = [
  { 4: 'late', 14: 'reload', 22: 'part' },
  { 8: 'close', 18: 'heading' },
  { 5: 'offline', 18: 'close offline' },
  { 6: 'indent', 10: 'reload', 16: 'late', 21: 'join' },
];

it.each(['document', 'day', 'summary', 'shared summary', 'note on a board'] as const)(
  'three writers, a second tab and a program lose no word of a %s, whatever breaks',
  async (kind) => {
    const { server, url } = theStage;
    const { people, program, workspace } = await makeWriters(server);
    const text = await makeText(server, kind, { workspace, program });
    const devices = await Promise.all(people.map(() => theStage.profile()));
    await Promise.all(devices.map((device, index) => signedIn(device, people[index])));
    const { faults } = await writeTogether(devices, { url, text, words: 26, troubles: TROUBLES });
    expect(faults).toEqual([]);
    await Promise.all(devices.map((device) => device.close()));
  },
  240_000,
);

it.each(['document', 'day', 'summary'] as const)(
  'a word that is composed in a %s, as on phones, stays whole while its line changes',
  async (kind) => {
    const { people, program, workspace } = await makeWriters(theStage.server);
    const text = await makeText(theStage.server, kind, { workspace, program });
    const device = await theStage.profile();
    await signedIn(device, people[0]);
    const page = await device.open(text.path);
    const line = page.locator(`${text.area} .bn-editor[contenteditable=true] p`).first();
    await line.getByText('a0').click();
    await page.keyboard.press('End');
    await page.keyboard.type(' una');
    const keyboard = await device.newCDPSession(page);
    const compose = (word: string) =>
      keyboard.send('Input.imeSetComposition', {
        text: word,
        selectionStart: word.length,
        selectionEnd: word.length,
      });
    await page.keyboard.type(' ');
    for (const word of ['c', 'ca', 'can']) await compose(word);
    const hears = page.waitForResponse(async (answer) =>
      (await answer.text().catch(() => '')).includes('colega'),
    );
    await expect
      .poll(async () => {
        const { content, hash } = await text.read();
        return text.write(content.replace('a0', 'a0 colega'), hash);
      })
      .toBe(true);
    await hears;
    // It may not show before the word is done.
    await page.waitForTimeout(1_000);
    for (const word of ['canc', 'canció', 'canción']) await compose(word);
    await keyboard.send('Input.insertText', { text: 'canción' });
    await page.keyboard.type(' y más');
    await expect.poll(() => line.textContent()).toBe('a0 colega una canción y más');
    await expect.poll(async () => (await text.read()).content).toContain('canción y más');
    await device.close();
  },
);
