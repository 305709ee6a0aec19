import type { Locator, Page } from 'playwright-core';
import { expect } from 'vitest';
import type { Profile } from './harness';

/** The week of a day, as a person sees it. */
export async function openWeek(person: Profile, workspace: string, day: string): Promise<Page> {
  const page = await person.open(`/workspace?tab=calendar&date=${day}&ws=${workspace}`);
  await column(page, day).waitFor();
  return page;
}

export const column = (page: Page, day: string) => page.locator(`[data-dia="${day}"]`);

/** Where an event stands, as "day from–to". */
const places = (page: Page, title: string) =>
  page.locator('[data-dia]').evaluateAll(
    (columns, wanted) =>
      columns.flatMap((each) =>
        [...each.querySelectorAll('[data-abre]')]
          .filter((block) => block.textContent?.includes(wanted))
          .map((block) => {
            const hours = /\d\d:\d\d–\d\d:\d\d/.exec(block.textContent ?? '')?.[0];
            return `${(each as HTMLElement).dataset.dia?.slice(5)} ${hours}`;
          }),
      ),
    title,
  );

export const standsAt = (page: Page, title: string, ...expected: string[]) =>
  expect.poll(() => places(page, title), { timeout: 8000 }).toEqual(expected);

/** Begins an event by a press on an hour. */
export async function beginEvent(
  page: Page,
  day: string,
  hour: number,
  title: string,
): Promise<Locator> {
  await column(page, day)
    .locator(`[data-hora="${hour}"]`)
    .click({ position: { x: 20, y: 50 } });
  const quick = page.getByRole('dialog', { name: 'Nuevo evento' });
  await quick.getByLabel('Nombre del evento').fill(title);
  return quick;
}

/** The browser's own picker of days stands beside the button that opens it. */
export const pickDay = (dialog: Locator, name: string, day: string) =>
  dialog
    .getByRole('button', { name: new RegExp(`^${name}: `) })
    .locator('xpath=following-sibling::input')
    .fill(day);
