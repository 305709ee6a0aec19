import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { call } from './calls';
import { stage } from './harness';
import { confirmedAccount, signIn } from './people';

const theStage = stage();
const EMAIL = 'ana@example.com';

/** Letters and little words by which a Spanish text gives itself away. */
const SPANISH =
  /[áéíóúñ¿¡]|\b(?:el|los|las|una|del|que|con|para|por|sin|tus|hoy|ene|lun|mié|vie)\b/i;

async function spanishTexts(page: Page): Promise<string[]> {
  const shown = (await page.locator('body').innerText()).split('\n');
  const named = await page
    .locator('[title], [aria-label], [placeholder]')
    .evaluateAll((elements) =>
      elements.flatMap((element) =>
        ['title', 'aria-label', 'placeholder'].map((name) => element.getAttribute(name) ?? ''),
      ),
    );
  return [...shown, ...named].filter((text) => SPANISH.test(text.replace('Español', '')));
}

it('whoever reads English finds no Spanish in the workspace', async () => {
  await confirmedAccount(theStage, EMAIL, { terms: true });
  const ana = await theStage.profile();
  const page = await signIn(ana, EMAIL);
  const { id } = await call(page, 'create-workspace', { name: 'Norte' });
  await call(page, 'create-task', { workspace_id: id, title: 'Plan', due_date: '2027-01-13' });
  await call(page, 'create-document', { workspace_id: id, name: 'Plan', content: '' });
  await call(page, 'create-meeting', { workspace_id: id, name: 'Plan' });
  await page.evaluate(() => localStorage.setItem('quorvanelle_language', 'en'));
  await page.reload();

  const found: Record<string, string[]> = {};
  const look = async (place: string) => {
    const texts = await spanishTexts(page);
    if (texts.length > 0) found[place] = texts;
  };
  const sections = page.getByRole('navigation').getByRole('button');
  await sections.first().waitFor();
  for (const section of await sections.all()) {
    await section.click();
    await look((await section.textContent()) ?? '');
    await page.keyboard.press('Escape');
  }

  const dialog = page.getByRole('dialog');
  for (const event of ['qv:open-user-settings', 'qv:open-workspace-settings']) {
    await page.evaluate((name) => window.dispatchEvent(new CustomEvent(name)), event);
    await dialog.waitFor();
    for (const part of await dialog.getByRole('navigation').getByRole('button').all()) {
      await part.click();
      await look(`${event} ${await part.textContent()}`);
    }
    await page.keyboard.press('Escape');
  }

  await page.keyboard.press('Control+k');
  await page.keyboard.type('Plan');
  await dialog.getByText('See all').or(dialog.getByText('Jan 13')).first().waitFor();
  await look('palette');
  expect(found).toEqual({});
});
